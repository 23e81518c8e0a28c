/*
 * Draws one replayed question as a card: a number badge and verdict at the top, the question text,
 * then a row per answer option. The verdict comes from the item's own isRight and isSkipped flags,
 * while the rows compare each option's text with memberAnswer and read the option's own isRight.
 * No state is held here, so what appears depends only on the props.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { ReplayItem } from '@/member-frame/data/playedQuizzes';
import { Card, Heading } from '@/member-frame/kit';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';

const VERDICTS = {
  right: { label: '✓ Correct', color: colors.greenVal },
  skipped: { label: '⏭ Skipped', color: colors.goldVal },
  wrong: { label: '✗ Wrong', color: colors.red },
};

/**
 * Being right is tested first, so an item with both flags set reads as correct. Wrong is what
 * remains when neither flag is set.
 */
function verdictOf({ isRight, isSkipped }: ReplayItem) {
  if (isRight) return VERDICTS.right;
  return isSkipped ? VERDICTS.skipped : VERDICTS.wrong;
}

/** A question with the member's answer and the right one. */
export function ReplayCard({ item, questionIndex }: { item: ReplayItem; questionIndex: number }) {
  // The number badge looks at isRight alone, so a skipped question has a red badge beside a gold
  // verdict. A number of 0 falls back to the position: questionIndex 4 gives Q5.
  const { label, color } = verdictOf(item);
  return (
    <Card>
      <View style={styles.head}>
        <Text style={[styles.number, item.isRight ? styles.good : styles.bad]}>
          {`Q${item.number || questionIndex + 1}`}
        </Text>
        <Text style={[styles.verdict, { color }]}>{label}</Text>
      </View>
      <Heading style={styles.question}>{item.text}</Heading>
      {item.options.map(({ text, isRight }, index) => {
        // The match is on exact text, so memberAnswer has to carry the option's wording unchanged.
        const isOwn = text === item.memberAnswer;
        // 65 is the character code of A, so index 2 gives C.
        const letter = String.fromCharCode(65 + index);
        // Parts that don't apply become false and are filtered out before joining. A right option
        // the member chose reads as "B. Text, correct, your answer".
        const labels = [`${letter}. ${text}`, isRight && 'correct', isOwn && 'your answer'];
        return (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: two options can have the same text
            key={index}
            accessible
            aria-label={labels.filter(Boolean).join(', ')}
            style={[styles.option, isRight && styles.right, isOwn && !isRight && styles.wrong]}
          >
            <Text style={styles.letter}>{letter}</Text>
            <Text numberOfLines={3} style={[styles.text, isRight && styles.strong]}>
              {text}
            </Text>
            {isOwn && <Text style={[styles.own, isRight ? styles.good : styles.bad]}>You</Text>}
            {isRight && <Text style={styles.tick}>✓</Text>}
          </View>
        );
      })}
    </Card>
  );
}

/**
 * Without the const assertion, 'hidden' and '800' would widen to plain strings and no longer fit
 * the style types.
 */
const badge = {
  paddingHorizontal: 10,
  paddingVertical: 4,
  borderRadius: radius.pill,
  overflow: 'hidden',
  fontSize: 13,
  fontWeight: '800',
} as const;

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  number: badge,
  own: badge,
  good: { color: colors.greenVal, backgroundColor: colors.greenBg },
  bad: { color: colors.red, backgroundColor: colors.redBg },
  verdict: { fontSize: 14, fontWeight: '700' },
  question: {
    marginVertical: space.md,
    fontSize: 17,
    fontWeight: '700',
    lineHeight: 24,
    color: colors.text1,
  },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 46,
    marginBottom: 8,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.sm,
  },
  right: { borderColor: colors.green, backgroundColor: colors.greenBg },
  wrong: { borderColor: colors.red, backgroundColor: colors.redBg },
  letter: { fontSize: 14, fontWeight: '800', color: colors.text3 },
  text: { flex: 1, fontSize: 15, lineHeight: 21, color: colors.text1 },
  strong: { fontWeight: '700', color: colors.greenVal },
  tick: { fontSize: 16, fontWeight: '800', color: colors.greenVal },
});
