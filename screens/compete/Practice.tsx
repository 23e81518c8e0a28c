/*
 * Offers practice rounds of the quiz, paid in Silver. The balance is read when the screen opens,
 * and the number of rounds that it covers decides the button, the texts and whether the top-up
 * card appears. Starting a round goes through useAction, which hands the new attempt and its
 * questions to the quiz screen, marked as practice.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { startPractice } from '@/member-frame/data/rounds';
import { Async, Button, Card, Heading } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import { number, type Wire } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

/** In Silver. */
const PRICE = 1_000;

/**
 * The price is written out here, in the button's title and in the retry hint, so a change to PRICE
 * has to be made in those texts too.
 */
const RULES = [
  'Each play costs 1,000 Silver',
  '10 questions per play (same format as real quiz)',
  'No real money — Silver is practice-only',
  'No Diamonds earned (those come from real play)',
  'Perfect for learning before staking cash',
];

const NEXT_STEPS = [
  'Top up KSh 65+ via M-Pesa',
  'Play Solo to earn Diamonds',
  'Reach 20 Diamonds to unlock tasks',
];

/**
 * Used as the loader of the screen's Async block, so a rejected call to the wallet ends up there
 * as a failed load.
 */
async function readSilver(): Promise<number> {
  const { balance_silver }: Wire = requireReply(await api.getCoinWallet());
  return number(balance_silver);
}

/** Practice rounds, which cost Silver and no money. */
export default function PracticeScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  // With no dependencies, the balance isn't read again when a round starts. The display keeps the
  // earlier amount until the screen is opened anew.
  const silver = useAsync(readSilver, []);
  // Reports a failed start in an alert. Because each start costs Silver, the once options tell the
  // member what a repeat may cost when the outcome is unknown.
  const starting = useAction(startPractice, {
    alert: 'Error',
    failure: 'Could not start practice',
    once: {
      name: 'practice round',
      // Takes no arguments, since a practice round has no choices and run is called without any.
      describe: () => ['your practice round', 'opened'],
      retryHint: 'If you start again, you may pay another 1,000 Silver.',
      awayButton: 'Play it',
    },
    // The questions come with the reply and travel in the route's params. The isPractice flag is
    // what tells the quiz screen that no real stake is involved.
    onDone: ({ attemptId, questions }) =>
      go('quiz-play', {
        attemptId,
        quizData: { questions },
        categoryName: 'Practice',
        isPractice: true,
      }),
  });
  return (
    <MintPage backLabel="‹ Back" onBack={onBack}>
      <Headline
        symbol="🎮"
        title="Practice Mode"
        text="Learn the quiz format risk-free with Silver coins"
      />
      <Async load={silver}>
        {(balance) => {
          // Rounds down to whole plays: 2,500 Silver gives 2, and 999 gives 0, which disables the
          // button and brings up the top-up card.
          const left = Math.floor(balance / PRICE);
          // The title while nothing is starting. During a start it gives way to 'Starting...'.
          const idleTitle = left > 0 ? 'Practice Play (1,000 Silver)' : 'No Silver Left';
          return (
            <>
              <Card tone="good" style={styles.balance}>
                <Text style={styles.text}>Silver Balance</Text>
                <Text style={styles.silver}>{`🪙 ${formatWhole(balance)}`}</Text>
                <Text style={styles.text}>{`${pluralize(left, 'practice play')} remaining`}</Text>
              </Card>
              <Lines title="How Practice Works" lines={RULES.map((point) => `• ${point}`)} />
              <Button
                title={starting.busy ? 'Starting...' : idleTitle}
                busy={starting.busy}
                disabled={left === 0}
                onPress={() => starting.run()}
                style={styles.play}
              />
              {left === 0 && (
                <Card tone="warn">
                  <Heading style={styles.heading}>Ready for real play?</Heading>
                  <Text style={styles.text}>Top up cash and play Solo to earn Diamonds!</Text>
                  <Button
                    title="Top Up Cash"
                    onPress={() => go('wallet-topup')}
                    style={styles.play}
                  />
                </Card>
              )}
              <Lines
                title="Your earning path"
                lines={[
                  left > 0 ? `🔴 Practice plays (${left} left)` : '✅ Practice plays (done!)',
                  ...NEXT_STEPS.map((step) => `➡️ ${step}`),
                ]}
              />
            </>
          );
        }}
      </Async>
    </MintPage>
  );
}

/**
 * Each line is also its own key, so the texts within one list must differ. The bullets and symbols
 * are added by the caller.
 */
function Lines({ title, lines }: { title: string; lines: readonly string[] }) {
  return (
    <Card>
      <Heading style={styles.heading}>{title}</Heading>
      {lines.map((line) => (
        <Text key={line} style={[styles.text, styles.line]}>
          {line}
        </Text>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  balance: { alignItems: 'center', gap: 4 },
  silver: { fontSize: 32, fontWeight: '800', color: colors.text1 },
  play: { marginVertical: space.md },
  heading: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: mintType.body,
  line: { marginTop: 6 },
});
