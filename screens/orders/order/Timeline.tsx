/*
 * Draws the steps of an order from top to bottom, each with an icon, a label and, if there is one,
 * its time. `Timeline` decides whether there is anything to show and which step is last; `Step`
 * derives its look from that and from its own `done` and `key`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { TimelineStep } from '@/member-frame/data/orders';
import { Card } from '@/member-frame/kit';
import { dayAndTime } from '@/member-frame/kit/portal/texts';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';

/** Shows the finished and the next steps of an order. Empty until the first step is done. */
export function Timeline({ steps }: { steps: readonly TimelineStep[] }) {
  // `some` is false for an empty list too, so the card is left out in that case as well.
  if (!steps.some(({ done }) => done)) return null;
  return (
    <Card style={styles.box}>
      {steps.map((step, index) => (
        <Step key={step.key} step={step} isLast={index === steps.length - 1} />
      ))}
    </Card>
  );
}

/**
 * The line below the icon belongs to this step, so it turns green when this step is done, even if
 * the next one isn't. The last step has no line and no space below it.
 */
function Step({ step, isLast }: { step: TimelineStep; isLast: boolean }) {
  const { key, label, done, at } = step;
  const time = dayAndTime(at);
  // Only matters once the step is done: then it gets a red cross instead of a green tick.
  const isCancelled = key === 'cancelled';
  return (
    <View style={styles.step}>
      <View style={styles.rail}>
        <Icon
          name={done ? (isCancelled ? 'close-circle' : 'checkmark-circle') : 'ellipse-outline'}
          size={22}
          color={done ? (isCancelled ? c.red : c.green) : c.muted}
        />
        {!isLast && <View style={[styles.line, done && styles.doneLine]} />}
      </View>
      <View style={[styles.words, isLast && styles.last]}>
        <Text style={[styles.label, done && styles.done]}>{label}</Text>
        {time !== '' && <Text style={type.small}>{time}</Text>}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { paddingVertical: space.md },
  step: { flexDirection: 'row', gap: 12 },
  rail: { alignItems: 'center' },
  line: { flex: 1, width: 2, backgroundColor: c.border },
  doneLine: { backgroundColor: c.green },
  words: { flex: 1, paddingTop: 2, paddingBottom: space.md },
  last: { paddingBottom: 0 },
  label: { fontSize: 14, color: c.muted },
  done: { fontWeight: '700', color: c.text },
});
