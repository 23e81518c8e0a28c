/*
 * Lets the member pick a stake and start a crash game, with the possible payout, the rules, the
 * multiplier curve and today's top crashers around that choice. The chosen stake and the curve
 * drive most of what is shown, so a tap on a stake chip updates the button, the payout texts and
 * the table together. Starting goes through a balance check and then useAction, which opens the
 * game on success. If the connection drops during a start, the stake of that attempt is
 * remembered, to warn the member and to relax the balance check.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { CrashGames } from '@/member-frame/cards/CrashGames';
import { LockedRest } from '@/member-frame/cards/LockedRest';
import { toSubWallets } from '@/member-frame/data/cash';
import { crashGames } from '@/member-frame/data/crashGames';
import { Button, Card, Chip, Heading, LoadingState, Row } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Loaded } from '@/member-frame/kit/Loaded';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { bvAlert } from '@/services/alert';
import { useBalance } from '@/services/balance';
import { useAllUnfinished } from '@/services/unfinishedItems';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { CRASH_STAKES } from '@/utils/crashLadder';
import { useMoney } from '@/utils/currency';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { Crashers } from './crash/Crashers';
import { CurveTable } from './crash/CurveTable';
import { DEFAULT_CRASH_CURVE, readCrashers, readCurve, startCrash } from './crash/game';
import { formatMoney } from './crash/look';

/**
 * In US dollars, and selected when the screen opens without a stake that is on offer. It should
 * stay one of CRASH_STAKES, or no chip would appear selected at first.
 */
const USUAL_STAKE = 0.5;

/**
 * Shared by the retry hint and the notice, so that both give the same warning about a start whose
 * outcome is unknown.
 */
const SECOND_STAKE = 'If you start again, you may pay a second stake.';

/**
 * Whole stakes lose their decimals to keep the chips short: 5 becomes $5, while 0.5 goes through
 * formatMoney.
 */
const chipLabel = (stake: number) => (Number.isInteger(stake) ? `$${stake}` : formatMoney(stake));

/** Where a crash game starts: the stake, what it can pay, and the rules. */
export default function CrashLobbyScreen({
  params,
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>) {
  // A stake from the route counts only if it equals one of the offered stakes; anything else falls
  // back to 0.5. This is how the game screen's Play Again brings its stake back here. The params
  // are read on the first render only, so later changes come from the chips alone.
  const [stake, setStake] = useState(
    CRASH_STAKES.find((one) => one === number(params.stake)) ?? USUAL_STAKE,
  );
  const balance = useBalance();
  // Unfinished crash games kept by the app. Only those in the waiting phase matter here, for the
  // balance check.
  const games = useAllUnfinished(crashGames);
  const curveLoad = useAsync(readCurve, []);
  // A curve that has loaded once stays in use while later data is undefined. Before that, or if
  // the first load fails, the default curve fills in, so the payout and the rules still have
  // numbers to show.
  const curve = useLastDefined(curveLoad.data) ?? DEFAULT_CRASH_CURVE;
  // Not part of the loading check below, so a slow or failed list doesn't keep the member from
  // playing.
  const crashers = useAsync(readCrashers, []);
  // Runs startCrash with the stake given to run. That same stake comes back in describe and, when
  // the reply was lost, in lostArgs.
  const starting = useAction(startCrash, {
    alert: 'Error',
    failure: 'Could not start',
    once: {
      name: 'crash game',
      describe: (amount) => [`your crash game for ${formatMoney(amount)}`, 'started'],
      retryHint: SECOND_STAKE,
      awayButton: 'Play',
    },
    // The started game travels as the route's params, from which the play screen builds its own
    // game.
    onDone: (game) => go('crash-play', game),
  });
  // Undefined unless a start was lost on the way. It holds the stake of that attempt, which may
  // differ from the one selected now, so the notice names this amount and not the current choice.
  const [lostStake] = starting.lostArgs ?? [];
  /**
   * Whether an earlier start may have taken this stake. Then the balance doesn't have to cover it
   * again.
   */
  const mayBePaid =
    lostStake === stake || games.some((game) => game.phase === 'waiting' && game.stake === stake);

  const pageProps = {
    title: 'Crash Quiz',
    subtitle: 'Answer correctly, climb the multiplier, and cash out before you crash.',
    onBack,
    backLabel: '‹ Back',
  };
  // The curve is awaited too, because showing the default first could make the promised payout
  // change under the member's eyes.
  if (balance.loading || curveLoad.loading) {
    return (
      <MintPage {...pageProps}>
        <LoadingState />
      </MintPage>
    );
  }

  // The last step is taken as the highest, so the curve must rise from start to end. An empty
  // curve gives 0.
  const topMultiplier = curve.at(-1) ?? 0;
  // For example, a stake of 0.5 with a last step of 20 gives a maximum payout of 10.
  const maxPayout = formatMoney(stake * topMultiplier);
  // With 0.3 in the wallet and 0.5 selected, the alert appears and nothing is sent. If a game with
  // a stake of 0.5 is still waiting, the same tap goes through. That exception holds for an equal
  // stake only: selecting 1 brings the alert back.
  const startGame = () => {
    // If the balance isn't known, or the stake may be paid already, the server decides.
    if (balance.hasLoadedCash && balance.cash < stake && !mayBePaid) {
      bvAlert('Low Balance', `You need ${formatMoney(stake)} to play. Top up your wallet.`);
      return;
    }
    // Nothing waits for the promise here. The outcome reaches the member through onDone or the
    // failure alert set up above.
    void starting.run(stake);
  };

  // Each bar in the card stands for one question and is 1.4 taller than the one before. The first
  // is 10 high and the tenth 10 + 9 × 1.4 = 22.6. The heights follow the question's place, not its
  // multiplier.
  return (
    <MintPage {...pageProps}>
      <CrashGames go={go} />
      {lostStake !== undefined && (
        <Notice
          tone="orange"
          text={`You may have paid ${formatMoney(lostStake)} for a game. The connection was lost before it started. ${SECOND_STAKE}`}
        />
      )}
      <Card tone="good">
        <Text style={styles.heading}>
          🚀 CRASH QUIZ <Text style={styles.soft}>· multiply your stake</Text>
        </Text>
        <Row style={styles.ready}>
          <Text style={styles.first}>{`${(curve[0] ?? 0).toFixed(2)}x`}</Text>
          <Text style={styles.soft}>READY</Text>
        </Row>
        <Text style={styles.text}>Stake, answer correctly, and cash out before you crash.</Text>
        <View aria-hidden style={styles.bars}>
          {curve.map((_multiplier, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the index identifies the question
            <View key={index} style={[styles.bar, { height: 10 + index * 1.4 }]} />
          ))}
        </View>
        <Row style={styles.warning}>
          <Text aria-hidden>⚠️</Text>
          <Text style={[styles.text, styles.grow]}>
            One wrong answer ends the round and loses your stake.
          </Text>
        </Row>
        <Button
          title={`Stake ${formatMoney(stake)} & play →`}
          accessibilityLabel={`Stake ${formatMoney(stake)} and play. Maximum payout ${maxPayout}. A wrong answer loses the stake.`}
          busy={starting.busy}
          onPress={startGame}
        />
        <Text style={styles.most}>{`Maximum payout at this stake: ${maxPayout}`}</Text>
        <LockedRest dollars={stake} wallets={toSubWallets(balance.wallets)} />
      </Card>

      <Card>
        <Heading style={styles.heading}>Your stake</Heading>
        <Text style={styles.payout}>{`Win up to ${maxPayout} · ${topMultiplier}x`}</Text>
        <View style={styles.chips}>
          {CRASH_STAKES.map((option) => (
            <Chip
              key={option}
              label={chipLabel(option)}
              selected={option === stake}
              onPress={() => setStake(option)}
            />
          ))}
        </View>
      </Card>

      <Rules topMultiplier={topMultiplier} questionCount={curve.length} />
      <CurveTable curve={curve} stake={stake} />
      <Loaded load={crashers} failure="Today’s top crashers could not be loaded.">
        {(players) => <Crashers crashers={players} />}
      </Loaded>
      <LowCash cash={balance.hasLoadedCash ? balance.cash : undefined} onNavigate={go} />
    </MintPage>
  );
}

/**
 * Takes the limits from the curve in use, so that the rules agree with the payout shown above
 * them.
 */
function Rules({ topMultiplier, questionCount }: { topMultiplier: number; questionCount: number }) {
  // Computed from the offered stakes, so their order doesn't matter and the text follows a change
  // to the list.
  const [minStake, maxStake] = [Math.min(...CRASH_STAKES), Math.max(...CRASH_STAKES)];
  const rules = [
    [
      'Set your stake.',
      `Pick how much to risk — from ${formatMoney(minStake)} up to ${formatMoney(maxStake)}.`,
    ],
    ['Answer to climb.', 'Each correct answer bumps your multiplier up the curve.'],
    ['Cash out anytime.', 'Lock in your payout before greed gets you.'],
    [
      'One wrong = crash.',
      `A wrong answer ends the round and you lose the stake. Max win is ${topMultiplier}x over ${questionCount} questions.`,
    ],
  ];
  return (
    <Card>
      <Heading style={styles.heading}>How it works</Heading>
      {rules.map(([title, text], index) => (
        <Row key={title} style={styles.rule}>
          <Text style={styles.number}>{index + 1}</Text>
          <Text style={[styles.text, styles.grow]}>
            <Text style={styles.lead}>{title}</Text> {text}
          </Text>
        </Row>
      ))}
    </Card>
  );
}

interface LowCashProps extends Pick<ScreenProps, 'onNavigate'> {
  /** In US dollars. Undefined while it isn't known. */
  cash: number | undefined;
}

/**
 * Shown at any balance. An unknown balance leaves the amount out of the text, so that it can't be
 * mistaken for 0.
 */
function LowCash({ cash, onNavigate: go }: LowCashProps) {
  const { fmtWalletUSD } = useMoney();
  return (
    <Card tone="warn">
      <Heading style={styles.heading}>Low on cash?</Heading>
      <Text style={styles.text}>
        {cash === undefined
          ? 'Top up to keep climbing.'
          : `Balance: ${fmtWalletUSD(cash)} · top up to keep climbing.`}
      </Text>
      <Button title="Top Up +" onPress={() => go('wallet')} style={styles.topUp} />
      <TextLink title="Set play limits" onPress={() => go('danger-zone')} />
    </Card>
  );
}

const styles = StyleSheet.create({
  heading: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  soft: { fontSize: 14, fontWeight: '600', color: colors.text2 },
  ready: { alignItems: 'baseline', gap: space.sm, marginVertical: 4 },
  first: { fontSize: 34, fontWeight: '800', color: colors.greenVal },
  text: mintType.body,
  grow: { flex: 1 },
  bars: { flexDirection: 'row', alignItems: 'flex-end', gap: 4, marginVertical: space.md },
  bar: { flex: 1, borderRadius: 2, backgroundColor: colors.green },
  warning: { gap: space.sm, marginBottom: space.md },
  most: { marginTop: space.sm, fontSize: 13, textAlign: 'center', color: colors.text2 },
  payout: { marginTop: 2, fontSize: 14, fontWeight: '700', color: colors.greenVal },
  chips: { flexDirection: 'row', flexWrap: 'wrap', marginTop: space.md },
  rule: { alignItems: 'flex-start', gap: 10, marginTop: 10 },
  number: { width: 18, fontSize: 15, fontWeight: '800', color: colors.greenVal },
  lead: { fontWeight: '800', color: colors.text1 },
  topUp: { marginTop: space.md },
});
