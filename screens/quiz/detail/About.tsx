/*
 * Draws the upper part of a quiz's detail page: headline, key figures, tags, creator and progress
 * to the next gift box. It must make sense before `detail` arrives, so each value is taken from
 * `detail` first, then from `config` or a default, and figures without a source show a dash. The
 * gift box card has no such fallback and is left out until `detail` is there.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { QuizConfig, QuizDetail } from '@/member-frame/data/quizConfigs';
import { Card } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import { minutesAndSeconds } from '@/utils/dates';
import { faToEmoji } from '@/utils/faToEmoji';
import { withSpaces } from '@/utils/pluralize';
import { JACKPOT_LIMIT_SECONDS } from '@/utils/quizPay';

interface AboutProps {
  config: QuizConfig;
  /** Undefined until it is loaded, or if that fails. */
  detail: QuizDetail | undefined;
  /**
   * Already settled by the caller, like `category` and `questionCount`; none of the three is
   * looked up in `detail` here.
   */
  name: string;
  category: string;
  questionCount: number;
}

/** What kind of quiz it is, who created it and how members rate it. */
export function About({ config, detail, name, category, questionCount }: AboutProps) {
  // `||` rather than `??`, so that an empty string in `detail` falls back as well. If both are
  // empty, the tag below is dropped.
  const difficulty = detail?.difficulty || config.difficulty;
  // The last resort is the jackpot's time limit, formatted as minutes and seconds.
  const limit = detail?.time_limit || config.time_limit || minutesAndSeconds(JACKPOT_LIMIT_SECONDS);
  // A loaded count of 0 gives way to the figure in `config`. If that is 0 or missing too, the line
  // below falls back to `detail.playCount` once more: it shows 0 once loaded, but a dash while
  // `detail` is undefined.
  const players = detail?.playCount || config.players;
  // `??` replaces a missing name but would keep an empty one, which leaves the letter tile blank.
  const creator = detail?.creator ?? 'Brivano Team';
  // Shows a dash, not 0, until the figure is known.
  const formatFigure = (value: number | undefined) =>
    value === undefined ? '—' : formatWhole(value);
  // Spreading `creator` splits it by code points, so a first character such as an emoji isn't cut
  // in half. The tile is hidden from screen readers because the full name stands beside it, and
  // its font doesn't scale because the box is a fixed 44 by 44.
  return (
    <>
      <Headline symbol={faToEmoji(detail?.category_emoji, '🧠')} title={name} />
      <Text style={styles.meta}>
        {`⏱ ${limit}  ·  👥 ${formatFigure(players || detail?.playCount)} players  ·  ❓ ${questionCount} questions`}
      </Text>
      <Text style={styles.meta}>
        <Text style={styles.stars}>{`★ ${detail?.stars.toFixed(1) ?? '—'}`}</Text>
        {` (${formatFigure(detail?.ratingCount)} ratings)`}
      </Text>
      <View style={styles.tags}>
        {category !== '' && <Text style={styles.tag}>{category}</Text>}
        {difficulty !== '' && (
          <Text style={[styles.tag, styles.level]}>{withSpaces(difficulty)}</Text>
        )}
      </View>
      <Card>
        <ValueRow label="∞ Category" value={category} />
        <ValueRow label="⊙ Questions" value={questionCount} />
        <ValueRow label="⊙ Time Limit" value={limit} />
        <ValueRow label="✧ Difficulty" value={withSpaces(difficulty)} color={colors.greenVal} />
      </Card>
      <Card>
        <View style={styles.row}>
          <Text aria-hidden allowFontScaling={false} style={styles.letter}>
            {[...creator][0]}
          </Text>
          <View style={styles.words}>
            <Text style={styles.creator}>{creator}</Text>
            <Text style={styles.quiet}>
              {detail?.isOfficial ? 'Official Quiz Creator' : 'Quiz Creator'}
            </Text>
          </View>
        </View>
        <View style={[styles.row, styles.stats]}>
          <Text style={styles.quiet}>{`Quizzes: ${formatFigure(detail?.creatorQuizCount)}`}</Text>
          <Text style={styles.quiet}>{`Plays: ${formatFigure(detail?.playCount)}`}</Text>
        </View>
      </Card>
      {detail && (
        <Card tone="warn" style={styles.row}>
          <Text style={styles.gift}>
            {`🎁 ${detail.gamesToNextBox} more challenges to your next gift box`}
          </Text>
          <Text style={styles.creator}>{`${detail.boxGameCount}/${detail.gamesPerBox}`}</Text>
        </Card>
      )}
    </>
  );
}

/**
 * `letter` centres its text vertically by giving `lineHeight` the same 44 as the height, so change
 * both together.
 */
const styles = StyleSheet.create({
  meta: { marginBottom: 6, fontSize: 14, textAlign: 'center', color: colors.text2 },
  stars: { fontWeight: '800', color: colors.goldVal },
  tags: { flexDirection: 'row', justifyContent: 'center', gap: 8, marginVertical: space.md },
  tag: {
    paddingHorizontal: 12,
    paddingVertical: 5,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '600',
    color: colors.text1,
    backgroundColor: colors.bg1,
  },
  level: { borderColor: colors.greenBorder, color: colors.greenVal },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  letter: {
    width: 44,
    height: 44,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 20,
    lineHeight: 44,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
  words: { flex: 1 },
  creator: mintType.name,
  quiet: { fontSize: 14, color: colors.text2 },
  stats: { gap: 20, marginTop: 10 },
  gift: { flex: 1, fontSize: 14, lineHeight: 20, color: colors.text1 },
});
