/*
 * Shows the outcome of a round and submits it if the parent passes one. The phone's own count goes
 * into useSubmitRound, which returns the server's result once there is one, along with the state
 * of the submission. Until then, and for practice, the rewards come from the props; afterwards
 * they come from the result alone. The number of unmarked answers decides whether the page may
 * judge the round: while it isn't 0, the percentage, the verdict and the share button are held
 * back.
 */
import { StyleSheet, Text, View } from 'react-native';
import { UnsavedRound } from '@/member-frame/cards/UnsavedRound';
import type { PlayedRound, RoundResult } from '@/member-frame/data/rounds';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Button, Card, Heading } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { offerToShare } from '@/member-frame/kit/share';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors, mintType } from '@/theme/colors';
import { readableInk } from '@/theme/palettes';
import { radius, space } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { NoJackpot } from './result/NoJackpot';
import { NOT_ALL_MARKED, Ring } from './result/Ring';
import { useSubmitRound } from './result/useSubmitRound';

/**
 * Common shape of both sources, the props and the server's result, so that the page can draw
 * either in the same way.
 */
export interface RoundRewards {
  score: number;
  coinsEarned?: number;
  /** In US dollars. */
  cashWon?: number;
  hasBonus?: boolean;
  /**
   * May be missing or 0 although there is a bonus. The card then names no amount.
   */
  bonusCoins?: number;
}

interface QuizResultProps extends RoundRewards {
  /** The right answers without an extra life. */
  rightCount: number;
  /** The number of answers without a verdict. */
  openCount: number;
  total: number;
  categoryName: string;
  /**
   * Without it, or with 0, the link for rating the quiz is left out.
   */
  configId?: number;
  /** For practice: the rewards show what a real round would pay, but nothing was credited. */
  isPractice?: boolean;
  /** The round to submit. Without it, no rewards are added. */
  round?: PlayedRound;
  onPlayAgain: () => void;
  onHome: () => void;
  onNavigate: Navigate;
  onBalanceChange: () => void;
}

/**
 * Decides only the colour of the ring and is independent of the verdicts: 60% is a “Good Job” in
 * orange, 70% the same in green.
 */
const GOOD_PERCENT = 70;

/**
 * Has to stay in descending order, because the first limit that is reached wins. With 40 first,
 * 85% would be “Not Bad”.
 */
const VERDICTS: readonly [from: number, verdict: string][] = [
  [80, '🔥 Excellent!'],
  [60, '👍 Good Job!'],
  [40, '💪 Not Bad!'],
];

/**
 * A percentage of 65 fails the limit of 80 and meets 60. Below 40 nothing is found, and the
 * fallback applies.
 */
function verdictOf(percent: number): string {
  if (percent === 100) return '🏆 Perfect Score!';
  return VERDICTS.find(([from]) => percent >= from)?.[1] ?? '📚 Keep Practicing!';
}

export default function QuizResultScreen(props: QuizResultProps) {
  const { total, categoryName, configId, isPractice, onPlayAgain, onHome, onNavigate: go } = props;
  // The name and the configId travel with the counts, because a submission can outlast this page:
  // the message shown elsewhere names the category and can open the result again.
  const phoneCount = {
    score: props.score,
    rightCount: props.rightCount,
    openCount: props.openCount,
    total,
    categoryName,
    configId,
  };
  const { result, mayWin, lacksJackpot, hasExtraLife, score, openCount, refusal, busy, retry } =
    useSubmitRound(props.round, phoneCount, go, props.onBalanceChange);
  // The two sources aren't mixed. Once there is a result, a reward missing from it is missing on
  // the page, even if the props had one.
  const rewards = result ? rewardsOf(result, score) : props;
  // Without questions, 0 / 0 would give NaN in the texts. Otherwise 8 of 10 gives 80.
  const percent = total > 0 ? Math.round((rewards.score / total) * 100) : 0;

  // Reads the figures of the latest render, so a score corrected by the server is the one shared.
  const share = () => {
    const message = `I scored ${rewards.score}/${total} (${percent}%) on ${categoryName || 'Brivano'}! 🧠\nCan you beat me? Play now: ${referralLink()}`;
    offerToShare({ message });
  };

  // The status line shows only while busy without a retry function, as in a first submission. Once
  // there is one, UnsavedRound receives the busy state together with the button. For practice,
  // Stats gets the score alone, so that no reward looks credited. The Card has one label for its
  // whole content, and the cup is hidden from screen readers.
  return (
    <MintPage>
      <Heading level={1} style={styles.category}>
        {categoryName || 'Quiz'}
      </Heading>
      <Ring
        score={rewards.score}
        total={total}
        caption={openCount ? 'so far' : `${percent}%`}
        color={openCount ? colors.track : percent >= GOOD_PERCENT ? colors.green : colors.orange}
      />
      <Text style={styles.verdict}>{openCount ? NOT_ALL_MARKED : verdictOf(percent)}</Text>
      <UnsavedRound
        refusal={refusal}
        mayBeSaved={result?.mayBeSaved}
        mayWin={mayWin}
        busy={busy}
        onRetry={retry}
      />
      {busy && !retry && (
        <LiveRegionText role="status" style={styles.practice}>
          Saving your answers…
        </LiveRegionText>
      )}
      {lacksJackpot && <NoJackpot seconds={props.round?.seconds} hasExtraLife={hasExtraLife} />}
      {rewards.hasBonus && <Bonus coins={rewards.bonusCoins ?? 0} />}
      <Stats
        rewards={isPractice ? { score: rewards.score } : rewards}
        percent={percent}
        openCount={openCount}
      />
      {isPractice && (
        <Text style={styles.practice}>That was practice: no diamonds were credited.</Text>
      )}
      {openCount === 0 && (
        <Button title="Share Result" icon="share-social-outline" onPress={share} />
      )}
      <Button title="Play Again" variant="secondary" onPress={onPlayAgain} style={styles.button} />
      <Card
        tone="warn"
        onPress={() => go('compete')}
        accessibilityLabel="Ready for cash? Join a Cash Pool"
        style={styles.pool}
      >
        <Text aria-hidden style={styles.cup}>
          🏆
        </Text>
        <View style={styles.grow}>
          <Text style={styles.poolTitle}>Ready for cash?</Text>
          <Text style={styles.poolText}>
            Join a Cash Pool — compete vs others for bigger prizes
          </Text>
        </View>
        <Text style={styles.go}>Go →</Text>
      </Card>
      {configId ? (
        <TextLink title="Rate this Quiz" onPress={() => go('quiz-rating', { configId })} />
      ) : null}
      <TextLink muted title="← Back to Home" onPress={onHome} />
    </MintPage>
  );
}

/**
 * The score is passed separately, because the server's reply may lack one and the hook settles
 * which score applies.
 */
const rewardsOf = (result: RoundResult, score: number): RoundRewards => ({
  score,
  coinsEarned: result.diamonds,
  cashWon: result.cash,
  hasBonus: result.hasWonJackpot,
  bonusCoins: result.jackpotCoins,
});

function Bonus({ coins }: { coins: number }) {
  // An amount of 0 stands for an unknown or missing one, so the sentence ends without a figure.
  // Larger amounts are grouped as the locale does it.
  const coinsText = coins > 0 ? ` +${coins.toLocaleString()} bonus coins!` : '';
  return (
    <Card tone="warn">
      <Text style={styles.bonus}>🎰 bonus!</Text>
      <Text style={styles.bonusText}>{`You hit the bonus!${coinsText}`}</Text>
    </Card>
  );
}

/**
 * Both percent and openCount are passed, but only one of them gets a tile.
 */
interface StatsProps {
  rewards: RoundRewards;
  percent: number;
  openCount: number;
}

function Stats({ rewards, percent, openCount }: StatsProps) {
  // Missing rewards become 0, and a reward of 0 gets no tile. A round without winnings therefore
  // shows only its accuracy or the number of unmarked answers.
  const { coinsEarned = 0, cashWon = 0 } = rewards;
  return (
    <View style={styles.stats}>
      {coinsEarned > 0 && <Stat emoji="💎" value={`${coinsEarned}`} label="Diamonds" />}
      {cashWon > 0 && (
        <Stat emoji="💰" value={`$ ${cashWon}`} label="Won" color={readableInk(colors.mpesa)} />
      )}
      {openCount ? (
        <Stat emoji="⏳" value={`${openCount}`} label="Not marked yet" />
      ) : (
        <Stat emoji="🎯" value={`${percent}%`} label="Accuracy" />
      )}
    </View>
  );
}

interface StatProps {
  emoji: string;
  value: string;
  label: string;
  /**
   * Applies to both the border and the value. Without it, the style's border and the normal text
   * colour remain.
   */
  color?: string;
}

/**
 * The tile is one element for screen readers and is read as, for example, “Diamonds: 5”. The tests
 * find the tiles by this label, so its form matters to them.
 */
function Stat({ emoji, value, label, color }: StatProps) {
  return (
    <View
      accessible
      aria-label={`${label}: ${value}`}
      style={[styles.stat, color !== undefined && { borderColor: color }]}
    >
      <Text style={styles.statSign}>{emoji}</Text>
      <Text style={[styles.statValue, { color: color ?? colors.text1 }]}>{value}</Text>
      <Text style={styles.statLabel}>{label}</Text>
    </View>
  );
}

/**
 * The stat tiles start from a width of 96 and grow to fill their row. If they don't fit side by
 * side, they wrap.
 */
const styles = StyleSheet.create({
  category: { ...mintType.h1, textAlign: 'center' },
  verdict: {
    marginVertical: space.md,
    fontSize: 21,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
  },
  bonus: { fontSize: 17, fontWeight: '800', color: colors.goldVal },
  bonusText: { marginTop: 2, fontSize: 15, color: colors.text1 },
  stats: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginBottom: space.md },
  stat: {
    flexGrow: 1,
    flexBasis: 96,
    alignItems: 'center',
    gap: 2,
    padding: space.md,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  statSign: { fontSize: 20 },
  statValue: { fontSize: 20, fontWeight: '800' },
  statLabel: { fontSize: 13, color: colors.text2 },
  practice: { marginBottom: space.md, fontSize: 14, textAlign: 'center', color: colors.text2 },
  button: { marginTop: 10 },
  pool: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: space.md },
  cup: { fontSize: 26 },
  grow: { flex: 1 },
  poolTitle: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  poolText: { marginTop: 2, fontSize: 14, lineHeight: 19, color: colors.text2 },
  go: { fontSize: 15, fontWeight: '800', color: colors.goldVal },
});
