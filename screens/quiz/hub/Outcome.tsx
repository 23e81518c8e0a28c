/*
 * Shows the result of a finished quiz round while the round is being submitted. The ended round
 * goes from the props into useSubmitRound, and the page is drawn from what that hook returns: the
 * score, the open answers, the server's result and a refusal. The phone's own diamonds and bonus
 * fill in until a result arrives, and a refusal sets both to zero. Once there is a result, a
 * second card can set the score against the member's average, and a note tells what the round
 * paid.
 */
import { StyleSheet, Text, View } from 'react-native';
import { UnsavedRound } from '@/member-frame/cards/UnsavedRound';
import { CONTINUED_ELSEWHERE } from '@/member-frame/data/rounds';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Button, Card, Heading } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { offerToShare } from '@/member-frame/kit/share';
import { LiveRegionText } from '@/platform/LiveRegion';
import { NoJackpot } from '@/screens/quiz/result/NoJackpot';
import { NOT_ALL_MARKED, Ring } from '@/screens/quiz/result/Ring';
import { useSubmitRound } from '@/screens/quiz/result/useSubmitRound';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { jackpotFor } from '@/utils/quizPay';
import type { Navigate } from '@/utils/routes';
import type { EndedRound } from './Play';

/**
 * The lowest score that counts as good. It is a plain number of points and not a share of the
 * total, so 7/10 and 7/12 both pass and 6/10 doesn't.
 */
const GOOD_SCORE = 7;
/** The server may credit a round shortly after its reply. */
const CREDITED_MS = 2000;

interface OutcomeProps {
  endedRound: EndedRound;
  /**
   * May be empty; the submit hook and the shared message then get a substitute.
   */
  categoryName: string;
  /** The entry fee in US dollars. */
  fee: number;
  onDone: () => void;
  onNavigate: Navigate;
  /**
   * Must stay callable after this screen has closed, because the delayed second call isn't tied to
   * it.
   */
  onBalanceChange: () => void;
}

/**
 * Submits the round and shows its result. Until the server replies, that is the phone's own count.
 */
export function Outcome(props: OutcomeProps) {
  const { endedRound, categoryName, fee, onDone, onNavigate, onBalanceChange } = props;
  const { fmtShort } = useMoney();
  const { total } = endedRound;
  // The fallback needs || here, since ?? would let an empty name through.
  const phoneCount = { ...endedRound, categoryName: categoryName || 'Quiz' };
  // The score and the open count are read from the hook and not from endedRound, so they can
  // change once the server has replied. The total stays the phone's.
  const { result, mayWin, lacksJackpot, hasExtraLife, score, openCount, refusal, busy, retry } =
    useSubmitRound(endedRound.round, phoneCount, onNavigate, () => {
      // One call now and one two seconds later: a balance that is read at once could still miss
      // the credit.
      onBalanceChange();
      setTimeout(onBalanceChange, CREDITED_MS);
    });

  // A refused round shows zeros, even if the phone counted 8 diamonds. Otherwise each value comes
  // from the result first and from the phone second; ?? keeps a 0 sent by the server, which ||
  // would replace with the phone's count. The phone's diamonds leave out the streak bonus, so the
  // line saying that it is included waits for a result.
  const { diamonds, bonus } =
    refusal === undefined
      ? {
          diamonds: result?.diamonds ?? endedRound.diamonds,
          bonus: result?.streakBonus ?? endedRound.bonus,
        }
      : { diamonds: 0, bonus: 0 };
  const isGood = score >= GOOD_SCORE;
  const verdictColor = isGood ? colors.green : colors.red;
  // Open answers win over the verdict: 7 right with 1 still open gives the neutral track colour
  // and not green, because the score isn't final.
  const color = openCount ? colors.track : verdictColor;
  // Used only below the full score; a score equal to the total gets the heading for a perfect
  // round instead.
  const praise = isGood ? 'Great job!' : 'Keep learning!';

  // Its button is shown only if no answer is open, so the message doesn't spread a score that is
  // still incomplete.
  const share = () => {
    const message = `I scored ${score}/${total} on ${categoryName || 'Brivano'}! Can you beat me? Play now: ${referralLink('/play')}`;
    offerToShare({ message });
  };

  return (
    <MintPage step="result">
      <Ring score={score} total={total} caption="correct" color={color} />
      {openCount ? (
        <Heading level={1} style={styles.praise}>
          {NOT_ALL_MARKED}
        </Heading>
      ) : (
        <Heading level={1} style={[styles.praise, { color: isGood ? colors.greenVal : color }]}>
          {score === total ? 'Perfect score!' : praise}
        </Heading>
      )}
      <UnsavedRound
        title="Submit Error"
        refusal={refusal}
        mayBeSaved={result?.mayBeSaved}
        mayWin={mayWin}
        busy={busy}
        onRetry={retry}
      />
      {lacksJackpot && <NoJackpot seconds={endedRound.round.seconds} hasExtraLife={hasExtraLife} />}
      <Card>
        <ValueRow label="Correct" value={score} />
        <ValueRow label="Wrong" value={total - score - openCount} />
        {openCount > 0 && <ValueRow label="Not marked yet" value={openCount} />}
        {fee > 0 && refusal !== CONTINUED_ELSEWHERE && (
          <ValueRow label="Diamonds" value={`${diamonds} ◇`} />
        )}
        {fee > 0 && bonus > 0 && <ValueRow label="Streak bonus" value={`+${bonus} ◇`} />}
        {result && fee > 0 && bonus > 0 && (
          <Text style={styles.included}>The diamonds include the streak bonus.</Text>
        )}
        {result?.hasWonJackpot && (
          <ValueRow label="Jackpot" value={fmtShort(jackpotFor(fee))} color={colors.goldVal} />
        )}
      </Card>
      {result && <Comparison {...result} score={score} total={total} />}
      {busy && !retry && (
        <LiveRegionText role="status" style={styles.note}>
          Saving your answers…
        </LiveRegionText>
      )}
      <Button title="Test again" onPress={onDone} />
      <Button title="Back to categories" variant="secondary" onPress={onDone} style={styles.next} />
      {openCount === 0 && (
        <Button
          title="Share result"
          icon="share-social-outline"
          variant="secondary"
          onPress={share}
          style={styles.next}
        />
      )}
      {result && (
        <Text style={styles.note}>
          {fee > 0
            ? 'Diamonds land in your balance immediately. 1,000 diamonds redeem for $10.00; 20 unlock microtasks, then 2 a day after that.'
            : 'This round paid Silver for practice. Silver has no cash value.'}
        </Text>
      )}
    </MintPage>
  );
}

/**
 * The caller spreads the whole result first and sets score and total after it, so these two come
 * from the page even if the result has fields with the same names.
 */
interface ComparisonProps {
  score: number;
  total: number;
  /**
   * Undefined leaves out the two score columns.
   */
  average: number | undefined;
  /**
   * Only "up" and "down" have a text; any other value shows no line.
   */
  trend: string;
}

/** Compares a round with the member's earlier ones. */
function Comparison({ score, total, average, trend }: ComparisonProps) {
  const isUp = trend === 'up';
  const isDown = trend === 'down';
  // Without an average and a trend line the card would be empty. An undefined average with the
  // trend "up" still shows the card, with that one line.
  if (average === undefined && !isUp && !isDown) return null;
  return (
    <Card>
      {average !== undefined && (
        <View style={styles.compared}>
          <ScoreColumn
            label="Your score"
            value={`${score}/${total}`}
            color={score >= GOOD_SCORE ? colors.greenVal : colors.red}
          />
          <Text style={styles.versus}>vs</Text>
          <ScoreColumn label="Avg" value={`${average.toFixed(1)}/${total}`} color={colors.text1} />
        </View>
      )}
      {isUp && (
        <Text style={[styles.trend, { color: colors.greenVal }]}>
          ↑ Improving! You scored higher than your recent average.
        </Text>
      )}
      {isDown && (
        <Text style={[styles.trend, { color: colors.red }]}>
          ↓ Your score dropped from your recent average.
        </Text>
      )}
    </Card>
  );
}

/**
 * A screen reader gets label and value as one element, such as "Avg: 6.2/10", instead of two loose
 * texts. The value arrives ready to show: the caller has already rounded an average of 6.24 to
 * 6.2.
 */
function ScoreColumn({ label, value, color }: { label: string; value: string; color: string }) {
  return (
    <View accessible aria-label={`${label}: ${value}`} style={styles.against}>
      <Text style={styles.label}>{label}</Text>
      <Text style={[styles.value, { color }]}>{value}</Text>
    </View>
  );
}

/**
 * Both score columns take flex: 1, which gives them equal widths and keeps the "vs" in the middle.
 */
const styles = StyleSheet.create({
  praise: { marginVertical: space.md, fontSize: 21, fontWeight: '800', textAlign: 'center' },
  compared: { flexDirection: 'row', alignItems: 'center' },
  against: { flex: 1, alignItems: 'center' },
  label: { fontSize: 13, color: colors.text2 },
  value: { marginTop: 2, fontSize: 20, fontWeight: '800' },
  versus: { fontSize: 14, color: colors.text3 },
  trend: { marginTop: space.sm, fontSize: 14, lineHeight: 20, textAlign: 'center' },
  included: { marginBottom: 6, fontSize: 13, color: colors.text2 },
  next: { marginTop: 10 },
  note: {
    marginVertical: space.md,
    fontSize: 13,
    lineHeight: 19,
    textAlign: 'center',
    color: colors.text2,
  },
});
