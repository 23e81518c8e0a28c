/*
 * Plays a live quiz pool at the pace of the server. usePool turns the pool id from the route into
 * a moment, and the moment's phase picks what appears: a countdown, a notice for members without a
 * place, the end, or else a question. The chosen answer, the lost-answer flag and sendAnswer come
 * from the same hook and pass through Turn to Answers. A tap goes back up through onAnswer.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Id } from '@/api/methods/route';
import { Answers } from '@/member-frame/cards/Answers';
import type { Leader, PoolTurn } from '@/member-frame/data/pools';
import { Button, Card, EmptyState, Heading, Progress, Row } from '@/member-frame/kit';
import { InSight } from '@/member-frame/kit/InSight';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { PoolEnd } from './pool/PoolEnd';
import { StartingIn } from './pool/StartingIn';
import { usePool } from './pool/usePool';
import { TimePill } from './round/TimePill';

/**
 * The time that fills the time bar: with 6 seconds left it stands at 6 / 12, or 50%. A longer
 * question would give more than 100% until 12 seconds are left.
 */
const QUESTION_SECONDS = 12;
/**
 * The limit itself counts as late: at 3 seconds the pill and the bar change, at 4 they don't yet.
 */
const LATE_SECONDS = 3;

type PoolPlayProps = Omit<ScreenProps, 'onForward' | 'isRestored'>;

/** A pool, which all its players see at the same time. The server sends the current question. */
export default function PoolPlayScreen(props: PoolPlayProps) {
  const { params, onNavigate: go, onBack, onBalanceChange } = props;
  const poolId = number(params.poolId);
  const { fmtWalletUSD } = useMoney();
  // Runs before the returns below, because hooks must run in the same order on each render. It
  // therefore also gets an id that the next check turns away.
  const { moment, problem, chosenId, isAnswerLost, sendAnswer } = usePool(poolId, onBalanceChange);
  const poolsButton = <Button title="See open pools" onPress={() => go('pools')} />;

  if (!poolId) {
    return (
      <MintPage centred onBack={onBack}>
        <EmptyState emoji="🏊" title="No pool was chosen" action={poolsButton} />
      </MintPage>
    );
  }
  // Until the first moment arrives, a problem takes the place of the hint, so trouble doesn't look
  // like plain waiting.
  if (!moment) {
    return (
      <MintPage centred onBack={onBack}>
        <EmptyState emoji="🏊" title="Joining pool..." hint={problem || 'Waiting for sync'} />
      </MintPage>
    );
  }
  if (moment.phase === 'countdown') return <StartingIn seconds={moment.seconds} />;
  if (moment.phase === 'outside') {
    // The fee in the moment comes first. If it is 0 or missing, the route's entryFee is used. A
    // reason in the moment replaces the whole sentence about the fee.
    const fee = fmtWalletUSD(moment.fee || number(params.entryFee));
    return (
      <MintPage centred>
        <EmptyState
          emoji="🔒"
          title="You have not joined this pool"
          hint={moment.reason || `A pool is funded by the people playing it. Entry costs ${fee}.`}
          action={
            <View style={styles.ways}>
              {poolsButton}
              <Button title="Go back" variant="secondary" onPress={onBack} />
            </View>
          }
        />
      </MintPage>
    );
  }
  if (moment.phase === 'over') {
    const { total, players } = moment;
    const fee = number(params.entryFee);
    return <PoolEnd poolId={poolId} total={total} players={players} fee={fee} onNavigate={go} />;
  }
  // Starts each question at the top of the page: its time runs, and members scroll to the
  // leaderboard.
  return (
    <Turn
      key={moment.questionIndex}
      turn={moment}
      chosenId={chosenId}
      isAnswerLost={isAnswerLost}
      onAnswer={sendAnswer}
    />
  );
}

interface TurnProps {
  turn: PoolTurn;
  chosenId: Id | undefined;
  /**
   * Asks for a second tap until the reveal. For that tap chosenId has to be undefined, or isLocked
   * stays true.
   */
  isAnswerLost: boolean;
  onAnswer: (answerId: Id) => void;
}

/**
 * Draws one question from its props alone. questionIndex starts at 0, so index 4 of 10 reads Q5/10
 * and fills the bar to 50%. Without a question it shows a waiting state, while the place and the
 * time stay on top.
 */
function Turn({ turn, chosenId, isAnswerLost, onAnswer }: TurnProps) {
  const { questionIndex, total, seconds, question, isReveal, rightId, leaders, tally } = turn;
  const isLate = seconds <= LATE_SECONDS;
  return (
    <MintPage
      top={
        <>
          <Row style={styles.bar}>
            <Text style={styles.place}>
              {'Q'}
              <Text style={styles.number}>{questionIndex + 1}</Text>
              {`/${total}`}
            </Text>
            <TimePill text={`⏱ ${seconds}s`} isLate={isLate} />
          </Row>
          <Progress
            pct={((questionIndex + 1) / total) * 100}
            accessibilityLabel={`Question ${questionIndex + 1} of ${total}`}
          />
          <View style={styles.time}>
            <Progress
              pct={(seconds / QUESTION_SECONDS) * 100}
              color={isLate ? colors.red : colors.green}
              accessibilityLabel="Time left"
            />
          </View>
          {isAnswerLost && !isReveal && (
            <LiveRegionText urgent style={styles.lost}>
              Your answer didn’t get through. Tap it again.
            </LiveRegionText>
          )}
        </>
      }
    >
      <Tally tally={tally} />
      {question ? (
        <>
          <InSight>
            <Card>
              <Heading level={1} style={styles.question}>
                {question.text || 'Loading...'}
              </Heading>
            </Card>
            <Answers
              question={question}
              chosenId={chosenId}
              // Players who gave no answer don't see the right one.
              rightId={chosenId === undefined ? undefined : rightId}
              isLocked={chosenId !== undefined || isReveal}
              isDimmed
              isGreenUntilWrong
              onAnswer={onAnswer}
            />
          </InSight>
          <Leaders leaders={leaders} />
        </>
      ) : (
        <EmptyState emoji="🏊" title="Waiting..." />
      )}
    </MintPage>
  );
}

/**
 * Missing figures or a single player hide the card, since there is nobody to compare with. The
 * count of players who are out turns red from 1, and the perfect ones are left out at 0.
 */
function Tally({ tally }: Pick<PoolTurn, 'tally'>) {
  if (!tally || tally.players <= 1) return null;
  const { players, scoring, out, perfect } = tally;
  return (
    <Card tone="good" style={styles.tally}>
      <Text style={styles.count}>{`👥 ${players} joined`}</Text>
      <Text style={styles.count}>{`✓ ${scoring} scoring`}</Text>
      <Text style={[styles.count, { color: out > 0 ? colors.red : colors.text3 }]}>
        {`✗ ${out} out`}
      </Text>
      {perfect > 0 && (
        <Text style={[styles.count, { color: colors.goldVal }]}>{`⚡ ${perfect} perfect`}</Text>
      )}
    </Card>
  );
}

/**
 * Keeps the order it is given and takes the rank from the data, so two tied players can both read
 * 2. An index works as the key because the rows hold no state of their own.
 */
function Leaders({ leaders }: { leaders: readonly Leader[] }) {
  if (leaders.length === 0) return null;
  return (
    <Card style={styles.leaders}>
      <Heading style={styles.title}>🏆 Live Leaderboard</Heading>
      {leaders.map(({ rank, name, score }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two can share a rank and a name
        <Row key={index} style={styles.leader}>
          <Text style={styles.rank}>{`${rank}.`}</Text>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text style={styles.score}>{score}</Text>
        </Row>
      ))}
    </Card>
  );
}

/**
 * In a leaderboard row, rank has a fixed width and name takes the rest, which keeps the names
 * aligned and cuts a long one before it pushes the score out.
 */
const styles = StyleSheet.create({
  ways: { gap: 10 },
  bar: { justifyContent: 'space-between', marginBottom: space.sm },
  place: { fontSize: 16, color: colors.text2 },
  number: { fontWeight: '800', color: colors.text1 },
  time: { marginTop: 6 },
  tally: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-around',
    columnGap: 12,
    rowGap: 4,
    paddingVertical: 10,
  },
  count: { fontSize: 13, fontWeight: '700', color: colors.greenVal },
  question: { fontSize: 19, fontWeight: '700', lineHeight: 26, color: colors.text1 },
  lost: { marginTop: 6, fontSize: 14, fontWeight: '600', textAlign: 'center', color: colors.red },
  leaders: { marginTop: space.md },
  title: { marginBottom: 6, fontSize: 15, fontWeight: '800', color: colors.text1 },
  leader: { gap: 8, minHeight: 30 },
  rank: { width: 28, fontSize: 14, fontWeight: '700', color: colors.text3 },
  name: { flex: 1, fontSize: 14, color: colors.text1 },
  score: { fontSize: 15, fontWeight: '800', color: colors.greenVal },
});
