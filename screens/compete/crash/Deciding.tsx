/*
 * Offers the choice between banking and pushing once an answer has been given, and shows what each
 * would bring. All game state and both actions come from the run object; this view only reads it
 * and passes run.bank and run.push to the buttons. If the reply to the answer was lost, the result
 * is unknown, so the texts, the bank button and the progress dots all stop short of claiming that
 * the answer was right.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card } from '@/member-frame/kit';
import { useIsLow } from '@/member-frame/kit/metrics';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { Eased } from '@/platform/Eased';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { CRASH_LADDER, rungFor } from '@/utils/crashLadder';
import { LossCurveChart } from './LossCurve';
import { formatMoney, worthAt, zoneAt } from './look';
import { Dots, ToneBadge } from './Pieces';
import type { Run } from './useRun';

/**
 * The spring for the entrance, in which the whole view grows from nothing while it fades in.
 */
const POP = { tension: 60, friction: 6 };

/** Lets the member bank or push after a right answer, or after an answer whose reply was lost. */
export function DecidingView({ run }: { run: Run }) {
  // isSending disables both buttons, so a second choice can't be made while a request is under
  // way; isBanking and isPushing only decide which of them looks busy. With a lost reply, worth is
  // not shown. The text works out the amount from the question instead, as a condition, and the
  // bank button names no sum.
  const { place: questionNumber, stake, worth, isReplyLost, isSending, isBanking, isPushing } = run;
  const zone = zoneAt(questionNumber);
  const nextNumber = questionNumber + 1;
  // On the last question this is one past the end of the ladder. It is used only inside the check
  // against CRASH_LADDER.length, which also hides the push button and keeps rungFor from being
  // asked for that question. The dots follow the same caution as the texts: at Q5 five are filled
  // after a right answer, but four if the reply was lost.
  const nextZone = zoneAt(nextNumber);
  // On small phones, both buttons have to be in sight.
  const symbol = useIsLow() ? undefined : '✅';
  return (
    <Eased from={{ scale: 0, opacity: 0 }} to={{}} ms={400} spring={POP}>
      {isReplyLost ? (
        <Headline
          symbol="📡"
          title="Connection lost"
          text={`We can’t tell whether your answer to Q${questionNumber} was right. If it was right, “Bank” ends the game and pays you ${formatMoney(worthAt(questionNumber, stake))}. If you push, the next question may not reach you, and you can lose your stake.`}
        />
      ) : (
        <>
          <Headline
            symbol={symbol}
            title="CORRECT!"
            text={`Q${questionNumber} answered correctly`}
          />
          <Card style={styles.value}>
            <Text style={styles.label}>YOUR CURRENT VALUE</Text>
            <Text style={[styles.multiplier, { color: zone.ink }]}>
              {`${rungFor(questionNumber).multiplier}x`}
            </Text>
            <Text style={styles.worth}>{formatMoney(worth)}</Text>
            <ToneBadge tone={zone} />
          </Card>
        </>
      )}
      <Button
        title={isReplyLost ? '💰 Bank' : `💰 Bank ${formatMoney(worth)}`}
        busy={isBanking}
        disabled={isSending}
        onPress={run.bank}
      />
      <Text style={styles.hint}>Secure your winnings</Text>
      {questionNumber < CRASH_LADDER.length && (
        <>
          <Button
            variant="secondary"
            title={`😈 Push for ${rungFor(nextNumber).multiplier}x (${formatMoney(worthAt(nextNumber, stake))})`}
            busy={isPushing}
            disabled={isSending}
            onPress={run.push}
          />
          <Text style={styles.hint}>
            {isReplyLost
              ? 'If you push, you can only bank after another right answer.'
              : 'Risk it for more!'}
          </Text>
          <View style={styles.next}>
            <ToneBadge tone={nextZone} label={`Next: ${nextZone.label}`} />
          </View>
        </>
      )}
      <LossCurveChart questionNumber={questionNumber} />
      <Dots
        count={CRASH_LADDER.length}
        answeredCount={isReplyLost ? questionNumber - 1 : questionNumber}
      />
    </Eased>
  );
}

const styles = StyleSheet.create({
  value: { alignItems: 'center', gap: 6 },
  label: { fontSize: 13, fontWeight: '700', color: colors.text2 },
  multiplier: { fontSize: 34, fontWeight: '800' },
  worth: { fontSize: 24, fontWeight: '800', color: colors.text1 },
  hint: { marginTop: 4, marginBottom: space.md, textAlign: 'center', color: colors.text2 },
  next: { alignItems: 'center' },
});
