/*
 * Draws a quiz as a card, either for the full list or for the featured row, and holds the names
 * and colours of the difficulty levels. `levelOf` turns a quiz's difficulty into a badge for the
 * list card, and both cards share `Price` and the styles. The cards keep no state and report a
 * press through `onPress`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { QuizConfig } from '@/member-frame/data/quizConfigs';
import { Card } from '@/member-frame/kit';
import { colors } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { faToEmoji } from '@/utils/faToEmoji';
import { pluralize } from '@/utils/pluralize';

/**
 * Shared by the medium level and the BOOSTED badge.
 */
const AMBER = { color: colors.goldVal, backgroundColor: colors.goldBg };

/**
 * The keys double as the Level type and as the chips in Lucky, so adding, removing or reordering
 * one changes that card as well.
 */
export const LEVELS = {
  easy: { name: 'Easy', look: { color: colors.greenVal, backgroundColor: colors.greenBg } },
  medium: { name: 'Medium', look: AMBER },
  hard: { name: 'Hard', look: { color: colors.red, backgroundColor: colors.redBg } },
} as const;

export type Level = keyof typeof LEVELS;

/**
 * Kept out of LEVELS so that it is no Level and gets no chip in Lucky. It takes its colours from
 * hard and differs in name alone.
 */
const VERY_HARD = { ...LEVELS.hard, name: 'Very hard' };

/**
 * `Object.hasOwn` rejects inherited names such as "toString", which the `in` operator would
 * accept.
 */
const isLevel = (value: string): value is Level => Object.hasOwn(LEVELS, value);

/**
 * Handles "very_hard" first, as it isn't a key of LEVELS. An unknown or empty difficulty falls
 * back to Easy, so the badge always has a name and a look.
 */
function levelOf({ difficulty }: QuizConfig) {
  if (difficulty === 'very_hard') return VERY_HARD;
  return LEVELS[isLevel(difficulty) ? difficulty : 'easy'];
}

interface QuizCardProps {
  quiz: QuizConfig;
  onPress: () => void;
}

/** A quiz in the list of all. */
export function QuizCard({ quiz, onPress }: QuizCardProps) {
  // Looked up once, since the badge needs both its colours and its name. Further down, a question
  // count of 0 or none is shown as 10.
  const level = levelOf(quiz);
  return (
    <Card onPress={onPress} style={styles.card}>
      <View style={styles.row}>
        <Text style={styles.emoji}>{faToEmoji(quiz.category_emoji, '🧠')}</Text>
        <Text style={[styles.badge, level.look]}>{level.name}</Text>
      </View>
      <Text numberOfLines={1} style={styles.category}>
        {quiz.category.toUpperCase()}
      </Text>
      <Text numberOfLines={2} style={styles.name}>
        {quiz.name}
      </Text>
      <Text style={styles.line}>
        {`${quiz.questions || 10} Q · ${pluralize(quiz.plays, 'play')}`}
      </Text>
      <View style={[styles.row, styles.foot]}>
        <Price fee={quiz.entry_fee} />
        {quiz.entry_fee ? (
          <Text style={[styles.way, styles.paid]}>Play →</Text>
        ) : (
          <Text style={[styles.way, styles.free]}>Win Silver</Text>
        )}
      </View>
    </Card>
  );
}

/** A quiz in the row of featured ones. */
export function FeaturedCard({ quiz, onPress }: QuizCardProps) {
  return (
    <Card onPress={onPress} style={[styles.card, styles.featured]}>
      <View style={styles.row}>
        <Text style={styles.emoji}>{faToEmoji(quiz.category_emoji, '🧠')}</Text>
        {quiz.is_boosted && <Text style={[styles.badge, AMBER]}>BOOSTED</Text>}
      </View>
      <Text numberOfLines={2} style={styles.name}>
        {quiz.name}
      </Text>
      <View style={[styles.row, styles.foot]}>
        <Text style={styles.line}>{pluralize(quiz.plays, 'play')}</Text>
        <Price fee={quiz.entry_fee} />
      </View>
    </Card>
  );
}

/**
 * A missing fee and a fee of 0 both read "Free" in green, while other amounts are formatted as
 * money in gold.
 */
function Price({ fee }: { fee: number | undefined }) {
  const { fmtWalletUSD } = useMoney();
  return (
    <Text style={[styles.price, fee ? styles.paid : styles.free]}>
      {fee ? fmtWalletUSD(fee) : 'Free'}
    </Text>
  );
}

/**
 * `foot` has an automatic top margin, which pushes the price row to the bottom when a card is
 * taller than its content.
 */
const styles = StyleSheet.create({
  card: { flexGrow: 1 },
  featured: { width: 180, marginBottom: 0 },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 4,
  },
  emoji: { fontSize: 26 },
  badge: {
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 8,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '700',
  },
  category: { marginTop: 8, fontSize: 12, fontWeight: '700', color: colors.text3 },
  name: { marginTop: 2, fontSize: 15, fontWeight: '700', lineHeight: 20, color: colors.text1 },
  line: { marginTop: 4, fontSize: 13, color: colors.text2 },
  foot: { marginTop: 'auto', paddingTop: 8 },
  price: { fontSize: 15, fontWeight: '800' },
  way: { fontSize: 13, fontWeight: '700' },
  paid: { color: colors.goldVal },
  free: { color: colors.greenVal },
});
