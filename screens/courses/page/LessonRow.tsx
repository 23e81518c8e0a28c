/*
 * Renders one lesson of a course as a row with a disc, a name, the kind of lesson and an optional
 * state pill. One derived state feeds both the pill and the spoken label, so the two always agree.
 * Whether the row can be opened depends only on `onPress`: without it, the row is dimmed and has
 * no chevron.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Lesson } from '@/member-frame/data/courses';
import { Disc } from '@/member-frame/kit/Disc';
import { MaybeButton } from '@/member-frame/kit/MaybeButton';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import { LessonKind } from '@/screens/courses/LessonKind';
import { c, space, type } from '@/theme/tokens';

interface LessonRowProps {
  lesson: Lesson;
  lessonNumber: number;
  isUpNext: boolean;
  /** Undefined until the member has enrolled. */
  onPress?: () => void;
}

export function LessonRow({ lesson, lessonNumber, isUpNext, onPress }: LessonRowProps) {
  const { name, completed } = lesson;
  // Completed wins over up next, so a finished lesson with isUpNext set shows "DONE". Undefined
  // means no pill.
  const state = completed ? 'DONE' : isUpNext ? 'CURRENT' : undefined;
  // The label joins what the row shows, such as "Lesson 3, Budgets, current". The filter drops a
  // missing state, which would otherwise leave a trailing comma.
  return (
    <MaybeButton
      label={[`Lesson ${lessonNumber}`, name, state?.toLowerCase()].filter(Boolean).join(', ')}
      onPress={onPress}
      pressedOpacity={0.7}
      style={[styles.row, !onPress && styles.dimmed]}
    >
      <Disc size={32} background={completed ? c.green : c.chip}>
        {completed ? (
          <Icon name="checkmark" size={17} color={c.white} />
        ) : (
          <Text allowFontScaling={false} style={styles.place}>
            {lessonNumber}
          </Text>
        )}
      </Disc>
      <View style={styles.words}>
        <Text style={styles.name}>{name}</Text>
        <LessonKind lesson={lesson} />
      </View>
      {state && <StatusPill tone={completed ? 'good' : 'full'} dot={false} label={state} />}
      {onPress && <Icon name="chevron-forward" size={18} color={c.muted} />}
    </MaybeButton>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 60,
    paddingVertical: space.sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  dimmed: { opacity: 0.6 },
  place: { fontSize: 14, fontWeight: '700', color: c.textSoft },
  words: { flex: 1, minWidth: 0, gap: 2 },
  name: { ...type.body, fontSize: 15, fontWeight: '600' },
});
