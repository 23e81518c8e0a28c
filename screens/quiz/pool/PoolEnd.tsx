/*
 * Reads a pool's result, picks out the member's own entry and turns it into a score ring, a rank
 * and an earnings card. `readOwnResult` reduces the reply to either that entry or the string
 * 'missed', and `PoolEnd` loads it and chooses between a short headline and `Outcome`. `Outcome`
 * only formats: it takes score, rank and prize from the entry, and total, fee and players from the
 * page's props. The way back to the pools stands outside `Async`, so it doesn't depend on the
 * load.
 */
import { StyleSheet, Text, View } from 'react-native';
import { isUnpaid, NO_PRIZES, prizeText, readPoolResult } from '@/member-frame/data/pools';
import { Async, Button, Card } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { ReadFailed } from '@/utils/failure';
import { pluralize } from '@/utils/pluralize';
import { potFromFees } from '@/utils/prizes';
import type { Navigate } from '@/utils/routes';

const GOOD_SCORE = 7;

interface PoolEndProps {
  poolId: number;
  total: number;
  players: number;
  /** In US dollars. */
  fee: number;
  onNavigate: Navigate;
}

/**
 * Without an own entry, the pool's state decides: a settled pool gives 'missed', while any other
 * state throws, because the entry may still come. The failure texts given to `Async` offer another
 * try.
 */
async function readOwnResult(poolId: number) {
  const result = await readPoolResult(poolId);
  const ownEntry = result.entries.find(({ isMe }) => isMe);
  // A member who missed the pool has no entry.
  if (!ownEntry && result.state !== 'settled') throw new ReadFailed();
  // `isUnpaid` is worked out here because it needs the whole result, of which only the entry and
  // the pot are passed on.
  return ownEntry ? { ...ownEntry, pot: result.prize, isUnpaid: isUnpaid(result) } : 'missed';
}

/** Shows the member's result in a finished pool, once it is known. */
export function PoolEnd({ onNavigate: go, ...pool }: PoolEndProps) {
  const { poolId } = pool;
  const load = useAsync(() => readOwnResult(poolId), [poolId]);
  return (
    <MintPage centred>
      <Async
        load={load}
        loadingText="Counting the scores…"
        failure={{ title: 'Your result could not be loaded', retryTitle: 'Try again' }}
      >
        {(result) => (
          <>
            {result === 'missed' ? (
              <Headline symbol="⏰" title="You missed this round" />
            ) : (
              <Outcome result={result} {...pool} />
            )}
            <Button title="View Results" onPress={() => go('pool-results', { poolId })} />
          </>
        )}
      </Async>
      <Button
        title="Back to Pools"
        variant="secondary"
        onPress={() => go('pools')}
        style={styles.second}
      />
    </MintPage>
  );
}

interface OutcomeProps extends Omit<PoolEndProps, 'poolId' | 'onNavigate'> {
  /**
   * Leaves out the 'missed' string, which `PoolEnd` handles before it renders `Outcome`.
   */
  result: Exclude<Awaited<ReturnType<typeof readOwnResult>>, string>;
}

function Outcome({ result, total, fee, ...pool }: OutcomeProps) {
  const { score, rank, prize } = result;
  // With `||`, a count of 0 becomes 2 as well, both in the estimated pot and in the player count
  // below.
  const players = pool.players || 2;
  // The pot from the result wins. If it is 0 or missing, it is estimated from the fees: a fee of 5
  // with 4 players passes 20 to `potFromFees`, and any fraction is cut off.
  const potText = `Prize pool: ${prizeText(result.pot || Math.trunc(potFromFees(fee * players)))}`;
  const rankText = `You ranked #${rank || '?'}`;
  // Compares the plain score, not its share of `total`: 7 gives praise and a green ring, 6 gives
  // the red one.
  const [emoji, praise, color] =
    score >= GOOD_SCORE ? ['🎉', 'Great Job!', colors.greenVal] : ['😅', 'Keep Going!', colors.red];
  // A prize of 0 leaves two cases: an unpaid pool shows `NO_PRIZES` and the rank without a pot,
  // any other the hint about the top 3 with pot and rank. A winner sees the player count instead,
  // as the rank already stands above the card.
  return (
    <>
      <Headline symbol={emoji} title={praise} />
      <View
        accessible
        aria-label={`Score: ${score} of ${total}`}
        style={[styles.ring, { borderColor: color }]}
      >
        <Text allowFontScaling={false} style={[styles.score, { color }]}>
          {score}
          <Text style={styles.total}>{`/${total}`}</Text>
        </Text>
        <Text allowFontScaling={false} style={styles.label}>
          SCORE
        </Text>
      </View>
      {rank > 0 && <Text style={styles.rank}>{`Your rank: #${rank}`}</Text>}
      <Card tone="good" style={styles.earnings}>
        <Text style={styles.label}>EARNINGS</Text>
        <Text style={prize > 0 ? styles.prize : styles.none}>
          {prize > 0 ? prizeText(prize) : result.isUnpaid ? NO_PRIZES : 'Top 3 earn cash prizes'}
        </Text>
        <Text style={styles.pot}>
          {result.isUnpaid
            ? rankText
            : `${potText} · ${prize > 0 ? pluralize(players, 'player') : rankText}`}
        </Text>
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  ring: {
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: 132,
    height: 132,
    borderWidth: 8,
    borderRadius: 66,
    backgroundColor: colors.bg1,
  },
  score: { fontSize: 40, fontWeight: '800' },
  total: { fontSize: 20, color: colors.text2 },
  label: { fontSize: 12, fontWeight: '700', letterSpacing: 1, color: colors.text2 },
  rank: {
    marginTop: space.md,
    fontSize: 17,
    fontWeight: '700',
    textAlign: 'center',
    color: colors.text1,
  },
  earnings: { alignItems: 'center', gap: 4, marginTop: space.md },
  prize: { fontSize: 32, fontWeight: '800', color: colors.greenVal },
  none: { fontSize: 17, fontWeight: '700', color: colors.text1 },
  pot: { fontSize: 14, textAlign: 'center', color: colors.text2 },
  second: { marginTop: 10 },
});
