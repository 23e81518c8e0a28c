/*
 * Shows the leaderboard that `hub.board` loads, with the member's own standing in a card above the
 * rows. Both parts work from the same list of entries, and the user's `uid` picks out the member's
 * entry in it. `rankingOf` turns that entry into finished texts and a percentage, which `Ranking`
 * only displays, while `Entries` draws the rows. A rank is a position in the list, so the entries
 * must arrive with the best score first: nothing here sorts them.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { initialsOf } from '@/member-frame/cards/Initials';
import type { BoardEntry } from '@/member-frame/data/boards';
import { Card, Progress, Row, Section } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Loaded } from '@/member-frame/kit/Loaded';
import { BoardRow } from '@/member-frame/kit/mint/BoardRow';
import { useAuth } from '@/services/auth';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import { InviteCard } from './InviteCard';
import type { ViewProps } from './views';

/** The leaderboard of this week's right answers in paid rounds, with the member's place. */
export default function BoardView({ hub }: ViewProps) {
  const { user } = useAuth();
  return (
    <>
      <Section cards title="Leaderboard" action={<Text style={styles.small}>Last 7 days</Text>}>
        <Loaded load={hub.board} failure="Could not load the board.">
          {(entries) => (
            <>
              <Ranking {...rankingOf(entries, user?.uid)} />
              <Entries entries={entries} uid={user?.uid} />
            </>
          )}
        </Loaded>
      </Section>
      <InviteCard />
    </>
  );
}

/**
 * Works out the texts of the ranking card from the member's position. With scores 40, 30 and 25
 * and the member in third place, the rank is “#3”, the gap is 30 − 25 = 5, and the bar stands at
 * 63 percent (25 / 40, rounded).
 */
function rankingOf(entries: readonly BoardEntry[], uid: number | undefined) {
  // If the member is not on the board, the index is −1. Reading the list at −1 or −2 gives
  // `undefined`, so neither lookup below needs a bounds check.
  const index = entries.findIndex(({ userId }) => userId === uid);
  const ownEntry = entries[index];
  // For the leader this reads index −1 and gives `undefined`, which is how the texts below
  // recognise first place.
  const entryAbove = entries[index - 1];
  // Covers an empty board too. The dashes stand in for numbers, and 0 percent leaves the bar
  // empty.
  if (!ownEntry) {
    return {
      rank: '—',
      score: '—',
      line: 'You are not on this week’s board yet.',
      gap: 'Play a paid round this week to join the board.',
      percent: 0,
    };
  }
  const rank = `#${index + 1}`;
  // The first entry sets the full length of the bar. If its score is 0, the check below avoids 0 /
  // 0, which would pass `NaN` to the bar.
  const bestScore = entries[0]?.score ?? 0;
  return {
    rank,
    score: String(ownEntry.score),
    line: entryAbove
      ? `You are ${rank} of ${entries.length} taskers this week.`
      : 'You are leading this board.',
    gap: entryAbove
      ? `${entryAbove.score - ownEntry.score} correct behind ${entryAbove.name || 'Member'}`
      : 'Nobody above you on this board.',
    percent: bestScore > 0 ? Math.round((ownEntry.score / bestScore) * 100) : 0,
  };
}

/**
 * The props are whatever `rankingOf` returns, so a field that is renamed or removed there fails to
 * compile here.
 */
function Ranking({ rank, score, line, gap, percent }: ReturnType<typeof rankingOf>) {
  return (
    <Card tone="good">
      <Row style={styles.ranking}>
        <View style={styles.end}>
          <Text style={styles.rank}>{rank}</Text>
          <Text style={styles.small}>Rank</Text>
        </View>
        <View style={styles.words}>
          <Text style={styles.small}>Your ranking · Last 7 days</Text>
          <Text style={styles.line}>{line}</Text>
        </View>
        <View style={styles.end}>
          <Text style={styles.rank}>{score}</Text>
          <Text style={[styles.small, styles.paid]}>correct in paid rounds</Text>
        </View>
      </Row>
      <Progress pct={percent} accessibilityLabel="Your score compared with the best" />
      <Text style={[styles.small, styles.gap]}>{gap}</Text>
    </Card>
  );
}

/** How many rows show at first. More would keep members with slow phones waiting. */
const FIRST_ROWS = 50;

/**
 * The rows come from the start of the list whether it is cut or not, so `index + 1` is the true
 * rank in both cases and agrees with the card above.
 */
function Entries({ entries, uid }: { entries: readonly BoardEntry[]; uid: number | undefined }) {
  // Goes only from false to true: the link disappears once all rows show. The choice is lost when
  // the component unmounts.
  const [isExpanded, setExpanded] = useState(false);
  if (entries.length === 0) {
    return <Text style={styles.line}>Nobody has finished a round in the last seven days.</Text>;
  }
  // An `undefined` end makes `slice` return the whole list. With exactly 50 entries nothing is
  // cut, so there is no link.
  return (
    <>
      <Row style={styles.head}>
        <Text style={styles.small}>Rank</Text>
        <Text style={[styles.small, styles.words]}>Tasker</Text>
        <Text style={styles.small}>Score</Text>
      </Row>
      {entries
        .slice(0, isExpanded ? undefined : FIRST_ROWS)
        .map(({ userId, name, plays, score }, index) => {
          // Changes only the label and the highlight. The initials still come from the plain name,
          // without “You — ”.
          const isOwn = userId === uid;
          return (
            <BoardRow
              // biome-ignore lint/suspicious/noArrayIndexKey: a board may leave out ids
              key={index}
              rank={String(index + 1)}
              name={isOwn ? `You — ${name}` : name}
              symbol={initialsOf(name)}
              color={colors.greenVal}
              sub={`${pluralize(plays, 'round')} this week`}
              value={String(score)}
              isOwn={isOwn}
            />
          );
        })}
      {!isExpanded && entries.length > FIRST_ROWS && (
        <TextLink title={`Show all ${entries.length}`} onPress={() => setExpanded(true)} />
      )}
    </>
  );
}

/**
 * `words` takes the space that the columns beside it leave, and its `minWidth` of 0 lets long text
 * shrink and wrap instead of pushing them out.
 */
const styles = StyleSheet.create({
  small: mintType.small,
  ranking: { gap: 12, marginBottom: space.md },
  rank: { fontSize: 24, fontWeight: '800', color: colors.greenVal },
  words: { flex: 1, minWidth: 0 },
  head: { gap: 12, marginBottom: space.sm, paddingHorizontal: 12 },
  line: { fontSize: 15, lineHeight: 21, fontWeight: '700', color: colors.text1 },
  end: { alignItems: 'center' },
  paid: { maxWidth: 90, textAlign: 'center' },
  gap: { marginTop: space.sm },
});
