import { StyleSheet, Text, View } from 'react-native';
import {
  type CreatorContest,
  isRunning,
  type Standing,
} from '../../../member-frame/data/creatorContests';
import { Card, Heading } from '../../../member-frame/kit';
import { usePageWidth } from '../../../member-frame/kit/Column';
import { StatusPill } from '../../../member-frame/kit/StatusPill';
import { colors } from '../../../theme/colors';
import { bp } from '../../../theme/tokens';

const USUAL_NAME = 'Creator Week';

/** One contest, with its leaderboard and what each place pays. */
export function ContestBoard({ contest }: { contest: CreatorContest }) {
  const { description, leaderboard } = contest;
  const isLive = isRunning(contest);
  return (
    <>
      <Card tone={isLive ? 'good' : undefined}>
        <StatusPill tone={isLive ? 'full' : 'quiet'} label={isLive ? 'LIVE' : 'CLOSED'} />
        <Heading style={styles.title}>{titleOf(contest)}</Heading>
        {description !== '' && <Text style={styles.text}>{description}</Text>}
      </Card>
      <Card style={styles.table}>
        <Row cells={['RANK', 'CREATOR', 'TASKERS', 'PRIZE']} head />
        {leaderboard.map((standing, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two creators can have one name
          <Place key={index} standing={standing} at={index} />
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

/** Returns the contest's name, with the terms that the server sent. */
function titleOf({ name, prize_pool, top_n }: CreatorContest): string {
  const terms = [prize_pool && `$${prize_pool}`, top_n && `${top_n} winners`].filter(Boolean);
  return [name || USUAL_NAME, terms.join(' across ')].filter(Boolean).join(' -- ');
}

function Place({ standing, at }: { standing: Standing; at: number }) {
  const { rank, name, taskers, prize, is_me } = standing;
  const paid = typeof prize === 'number' ? prize.toFixed(2) : prize;
  const cells = [String(rank || at + 1), name, String(taskers ?? ''), paid ? `$${paid}` : '--'];
  return <Row cells={cells} own={is_me || name === 'You'} />;
}

interface RowProps {
  cells: string[];
  head?: boolean;
  /** The member's own row. */
  own?: boolean;
}

function Row({ cells: [rank, name, taskers, prize], head, own }: RowProps) {
  const isPhone = usePageWidth() < bp.phone;
  const text = [styles.cell, head && styles.head, own && styles.ownText];
  const figure = [...text, { width: isPhone ? 72 : 110 }, styles.figure];
  return (
    <View
      accessible={!head}
      aria-label={head ? undefined : `${rank}, ${name}, ${taskers} taskers, ${prize}`}
      style={[styles.row, own && styles.own]}
    >
      <Text style={[...text, { width: isPhone ? 46 : 56 }, own && styles.ownRank]}>{rank}</Text>
      <Text numberOfLines={1} style={[...text, styles.name]}>
        {name}
      </Text>
      <Text style={figure}>{taskers}</Text>
      <Text style={figure}>{prize}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  title: { marginTop: 10, fontSize: 19, fontWeight: '800', color: colors.text1 },
  text: { marginTop: 6, fontSize: 14, lineHeight: 20, color: colors.text2 },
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
