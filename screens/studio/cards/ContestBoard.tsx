/*
 * Shows one contest as a card with its state and title, a leaderboard and a note on when prizes
 * are paid. `StandingRow` turns each standing into four strings, and `TableRow` lays them out. The
 * header goes through the same `TableRow`, so its columns have the widths of those below and line
 * up with them.
 */
import { StyleSheet, Text, View } from 'react-native';
import {
  type CreatorContest,
  isContestRunning,
  type Standing,
} from '@/member-frame/data/creatorContests';
import { Card, Heading } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';
import { bp } from '@/theme/tokens';

/** One contest, with its leaderboard and what each place pays. */
export function ContestBoard({ contest }: { contest: CreatorContest }) {
  const { description, leaderboard } = contest;
  const isLive = isContestRunning(contest);
  return (
    <>
      <Card tone={isLive ? 'good' : undefined}>
        <StatusPill tone={isLive ? 'full' : 'quiet'} label={isLive ? 'LIVE' : 'CLOSED'} />
        <Heading style={styles.title}>{titleOf(contest)}</Heading>
        {description !== '' && <Text style={styles.text}>{description}</Text>}
      </Card>
      <Card style={styles.table}>
        <TableRow cells={['RANK', 'CREATOR', 'TASKERS', 'PRIZE']} isHead />
        {leaderboard.map((standing, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two creators can have one name
          <StandingRow key={index} standing={standing} index={index} />
        ))}
        {leaderboard.length === 0 && (
          <Text style={[styles.text, styles.none]}>Nobody has brought a tasker yet.</Text>
        )}
      </Card>
      <Text style={styles.fine}>
        Prizes pay into Task Earnings when the contest closes. A tasker only counts once their first
        paid task is approved, so the board can move after the deadline.
      </Text>
    </>
  );
}

/**
 * A contest without a name, with a pool of 500 and 3 places, reads "Creator Week -- $500 across 3
 * winners".
 */
const titleOf = ({ name, prize_pool, top_n }: CreatorContest): string =>
  `${name || 'Creator Week'} -- $${prize_pool} across ${top_n} winners`;

/**
 * A rank that is missing or 0 is replaced by the position in the list, which counts from 1. This
 * relies on the leaderboard being in order, as nothing is sorted here.
 */
function StandingRow({ standing, index }: { standing: Standing; index: number }) {
  const { rank, name, taskers, prize, is_me } = standing;
  // Numbers get two decimals and strings stay as they are. As the outcome is text, a prize of the
  // number 0 becomes "0.00" and shows as "$0.00", while a missing or empty one shows as "--".
  const prizeText = typeof prize === 'number' ? prize.toFixed(2) : prize;
  // The order must match the header cells and the way `TableRow` takes them apart.
  const cells = [
    String(rank || index + 1),
    name,
    String(taskers ?? ''),
    prizeText ? `$${prizeText}` : '--',
  ];
  return <TableRow cells={cells} isOwn={is_me || name === 'You'} />;
}

interface TableRowProps {
  cells: string[];
  isHead?: boolean;
  /** The member's own row. */
  isOwn?: boolean;
}

function TableRow({ cells: [rank, name, taskers, prize], isHead, isOwn }: TableRowProps) {
  // The fixed columns take 46 + 72 + 72 = 190 on a phone and 56 + 110 + 110 = 276 elsewhere; the
  // name gets the rest and is cut to one line.
  const isPhone = usePageWidth() < bp.phone;
  // Later styles win, so the entries for the member's own row have to come after the basic ones.
  const cell = [styles.cell, isHead && styles.head, isOwn && styles.ownText];
  const figure = [...cell, { width: isPhone ? 72 : 110 }, styles.figure];
  // Each standing is read out as one phrase, such as "1, You, 4 taskers, $50.00".
  return (
    <View
      accessible={!isHead}
      aria-label={isHead ? undefined : `${rank}, ${name}, ${taskers} taskers, ${prize}`}
      style={[styles.row, isOwn && styles.own]}
    >
      <Text style={[...cell, { width: isPhone ? 46 : 56 }, isOwn && styles.ownRank]}>{rank}</Text>
      <Text numberOfLines={1} style={[...cell, styles.name]}>
        {name}
      </Text>
      <Text style={figure}>{taskers}</Text>
      <Text style={figure}>{prize}</Text>
    </View>
  );
}

/**
 * The table has no padding at its sides, so that the background of the member's own row reaches
 * the edges of the card. The rows and the text for an empty board bring their own 12 instead.
 */
const styles = StyleSheet.create({
  title: { marginTop: 10, fontSize: 19, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, marginTop: 6 },
  table: { paddingHorizontal: 0, paddingVertical: 4 },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 44, paddingHorizontal: 12 },
  own: { backgroundColor: colors.greenBg },
  cell: { fontSize: 14, color: colors.text1 },
  head: { fontSize: 11, fontWeight: '700', color: colors.text3 },
  name: { flex: 1, minWidth: 0 },
  figure: { textAlign: 'right' },
  ownText: { fontWeight: '800' },
  ownRank: { color: colors.purpleSub },
  none: { marginBottom: 12, paddingHorizontal: 12 },
  fine: { marginBottom: 14, fontSize: 13, lineHeight: 19, color: colors.text3 },
});
