/*
 * Draws one step of the certification track as a row: a tick or a number in a circle, the title
 * with its note, and a word for the state. Everything comes from the props, so the caller decides
 * the number and which step is current.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';
import type { Step } from './steps';

interface StepRowProps {
  step: Step;
  number: number;
  isCurrent: boolean;
}

export function StepRow({ step, number, isCurrent }: StepRowProps) {
  const { title, note, isAvailable, isDone } = step;
  // The order decides: done comes before current, and current before available. A step that is
  // available but not yet its turn gets no word, and a step that is not available waits.
  const state = isDone ? 'DONE' : isCurrent ? 'CURRENT' : isAvailable ? '' : 'WAITING';
  // `accessible` joins the row into one element for screen readers, so the label has to carry all
  // its words. `trim` removes the space left at the end when there is no state.
  return (
    <View accessible aria-label={`${number}. ${title}, ${note} ${state}`.trim()} style={styles.row}>
      <View style={[styles.circle, isDone && styles.done, isCurrent && styles.current]}>
        {isDone ? (
          <Icon name="checkmark" size={18} color={c.white} />
        ) : (
          <Text allowFontScaling={false} style={[styles.number, isCurrent && styles.good]}>
            {number}
          </Text>
        )}
      </View>
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={[styles.note, isDone && styles.good]}>{note}</Text>
      </View>
      {state !== '' && (
        <Text style={[styles.state, isCurrent && styles.pill, isDone && styles.good]}>{state}</Text>
      )}
    </View>
  );
}

/**
 * The circle's radius is half its width of 32. `overflow: 'hidden'` on the pill clips the
 * background of the text to the rounded corners.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: space.sm },
  circle: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: c.border,
    borderRadius: 16,
  },
  done: { borderColor: c.green, backgroundColor: c.green },
  current: { borderColor: c.green },
  number: { fontSize: 14, fontWeight: '700', color: c.muted },
  words: { flex: 1 },
  title: { fontSize: 14, fontWeight: '600', lineHeight: 19, color: c.text },
  note: { marginTop: 2, fontSize: 13, color: c.muted },
  good: { color: c.greenDark },
  state: { fontSize: 11, fontWeight: '700', color: c.muted },
  pill: {
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: radius.pill,
    overflow: 'hidden',
    color: c.greenDark,
    backgroundColor: c.greenSoft,
  },
});
