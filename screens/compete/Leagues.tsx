/*
 * Shows the weekly league as a ranked list, with the places that go up or down marked at the edge.
 * The entries come through useCached, and Async chooses between loading, failure and content. A
 * place comes purely from an entry's position in the list, so readLeague has to deliver them best
 * first. That place then decides the medal, the zone and the colours.
 */
import { StyleSheet, Text } from 'react-native';
import { type BoardEntry, readLeague } from '@/member-frame/data/boards';
import { Async, Button, EmptyState, Row } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { BoardRow } from '@/member-frame/kit/mint/BoardRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';

/**
 * One for each of the first places; later places show their number, such as #4.
 */
const MEDALS = ['🥇', '🥈', '🥉'];
const PROMOTED = 3;
const RELEGATED = 2;

type Zone = 'promotion' | 'safe' | 'demotion';

/** Returns the zone of a place in the league. Nobody goes down from a small league. */
function zoneOf(rank: number, playerCount: number): Zone {
  // Checked first, so promotion wins in a small league: with two players, both go up. Ranks start
  // at 1.
  if (rank <= PROMOTED) return 'promotion';
  // With 5 players nobody is relegated, as 5 isn't more than 3 + 2. With 6, ranks above 6 - 2 = 4
  // are, so 5 and 6 go down and 4 stays.
  return playerCount > PROMOTED + RELEGATED && rank > playerCount - RELEGATED ? 'demotion' : 'safe';
}

/**
 * Spread into BoardRow as props. The empty object for 'safe' leaves the row with its plain look.
 * The edge colours match the dots of the legend.
 */
const ZONES = {
  promotion: { edge: colors.green, note: '▲', noteColor: colors.greenVal },
  safe: {},
  demotion: { edge: colors.red, note: '▼', noteColor: colors.red },
};

/** This week's league, and which players go up or down. */
export default function LeaguesScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  // The pull gesture and the Async block below share this one load, so a refresh updates the list
  // in place.
  const league = useCached('league', readLeague, []);
  return (
    <MintPage
      title="Weekly Leagues"
      subtitle="Compete weekly to climb the ranks. Top players promote, bottom players relegate."
      onBack={onBack}
      refresh={pullToRefresh(league)}
    >
      <Async
        load={league}
        loadingText="Loading league standings..."
        failure={{
          title: 'Could not load',
          text: toMemberText(league.error, 'Failed to load league standings'),
          retryTitle: 'Retry',
        }}
      >
        {(entries) =>
          entries.length > 0 ? (
            <Standings entries={entries} />
          ) : (
            <EmptyState
              emoji="🏆"
              title="No Active League This Week"
              hint="Weekly leagues will start soon. Play quizzes to be enrolled automatically!"
              action={<Button title="Play Now" onPress={() => go('explore')} />}
            />
          )
        }
      </Async>
      <TextLink title="← Back to Leaderboard" onPress={() => go('leaderboard')} />
    </MintPage>
  );
}

/**
 * Expects at least one entry; the caller shows an empty state otherwise. The index starts at 0, so
 * 1 is added for the rank passed to zoneOf.
 */
function Standings({ entries }: { entries: readonly BoardEntry[] }) {
  return (
    <>
      <Row style={styles.legend}>
        <Text style={styles.zone}>
          <Text style={{ color: colors.green }}>●</Text> Promotion Zone
        </Text>
        <Text style={styles.zone}>
          <Text style={{ color: colors.red }}>●</Text> Relegation Zone
        </Text>
      </Row>
      {entries.map(({ name, score, plays }, index) => (
        <BoardRow
          // biome-ignore lint/suspicious/noArrayIndexKey: a board may leave out ids
          key={index}
          rank={MEDALS[index] ?? `#${index + 1}`}
          name={name}
          color={colors.greenVal}
          sub={`${formatWhole(score)} pts · ${pluralize(plays, 'play')}`}
          {...ZONES[zoneOf(index + 1, entries.length)]}
        />
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  legend: { flexWrap: 'wrap', gap: space.md, marginBottom: space.md },
  zone: { fontSize: 13, fontWeight: '600', color: colors.text2 },
});
