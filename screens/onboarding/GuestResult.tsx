/*
 * Shows the outcome of a guest quiz and invites the visitor to sign up. The score, the total and
 * the coins arrive as untyped route values, are turned into numbers once, and then feed the
 * verdict, the ring, the card and the shared message. Whether there are coins decides the wording
 * of the card, while the score decides the verdict and the colour of the ring.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { offerToShare } from '@/member-frame/kit/share';
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import { colors, mintType } from '@/theme/colors';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';

interface GuestResultProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  /**
   * These three come from the route, so nothing is known about their types until number has read
   * them.
   */
  score?: unknown;
  total?: unknown;
  coins?: unknown;
}

/**
 * The first word of each pair also serves as the React key, so it must stay unique.
 */
const GAINS = [
  ['Pools', 'Win USD'],
  ['Tasks', 'Earn USD'],
  ['Cash Out', 'M-Pesa'],
] as const;

export default function GuestResultScreen({ onNavigate, onBack, ...result }: GuestResultProps) {
  const score = number(result.score);
  // The total falls back to 10, so that the score still has something to be compared with.
  const total = number(result.total, 10);
  const coins = number(result.coins);

  // Uses the converted numbers, so the message agrees with what the ring shows.
  function share() {
    const message = `I scored ${score}/${total} on Brivano! Can you beat me?\nPlay free: ${PUBLIC_WEB_ORIGIN}/guest-challenge`;
    offerToShare({ message });
  }

  // The ring is green and turns orange only for a score of 0. A visitor with no coins gets neither
  // the "You earned" line nor the sentence about cashing out, and the card speaks of earning Gold
  // where it would otherwise speak of keeping it.
  return (
    <MintPage centred>
      <Heading style={styles.verdict} level={1}>
        {verdictOf(score, total)}
      </Heading>
      <View style={[styles.ring, score === 0 && { borderColor: colors.orange }]}>
        <Text style={styles.score}>
          {score}/{total}
        </Text>
        <Text style={styles.small}>correct</Text>
      </View>
      {coins > 0 && <Text style={styles.earned}>You earned {coins} coins!</Text>}
      <Card tone="warn" style={styles.card}>
        <Text style={styles.coin}>🪙</Text>
        <Text style={styles.title}>
          {coins > 0 ? `Sign up to keep your ${coins} Gold` : 'Sign up to earn Gold & rewards'}
        </Text>
        {coins > 0 && (
          <Text style={styles.proof}>Real players cash out $ 500+ weekly to your wallet</Text>
        )}
        <Text style={styles.text}>
          {coins > 0
            ? 'Your Gold unlocks boosts, power-ups, and cosmetics. Play paid pools, earn badges, complete tasks — and withdraw to your wallet.'
            : 'Create an account to save your Gold, compete with friends & earn real money.'}
        </Text>
        <View style={styles.gains}>
          {GAINS.map(([name, gain]) => (
            <View key={name} style={styles.gain}>
              <Text style={styles.gainName}>{name}</Text>
              <Text style={styles.small}>{gain}</Text>
            </View>
          ))}
        </View>
      </Card>
      <Button title="Share Result" variant="secondary" icon="share-social" onPress={share} />
      <Button
        title="Sign up & claim coins"
        onPress={() => onNavigate('home')}
        style={styles.main}
      />
      <TextLink title="Maybe later" muted onPress={onBack} />
    </MintPage>
  );
}

/**
 * Turns the score into a rounded percentage and picks the first limit that it reaches. 4 of 5 is
 * 80 and "AMAZING!", 2 of 3 is 67 and "NICE TRY!", 1 of 2 is 50 and "GOOD EFFORT!".
 */
function verdictOf(score: number, total: number): string {
  // A total of 0 counts as 0 percent and avoids a division by zero. Rounding comes before the
  // comparison, so 35 of 44, which is 79.5 percent, still reaches 80.
  const percent = total > 0 ? Math.round((score / total) * 100) : 0;
  if (percent >= 80) return 'AMAZING!';
  if (percent >= 60) return 'NICE TRY!';
  return percent >= 40 ? 'GOOD EFFORT!' : 'KEEP TRYING!';
}

/**
 * The radius of the ring is half of its width and height, which makes it a circle. Change the
 * three together.
 */
const styles = StyleSheet.create({
  verdict: { fontSize: 27, fontWeight: '900', textAlign: 'center', color: colors.text1 },
  ring: {
    width: 128,
    height: 128,
    marginTop: 18,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 7,
    borderColor: colors.green,
    borderRadius: 64,
  },
  score: { fontSize: 30, fontWeight: '800', color: colors.text1 },
  small: { fontSize: 13, textAlign: 'center', color: colors.text2 },
  earned: {
    marginTop: 14,
    fontSize: 18,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.goldVal,
  },
  card: { marginVertical: 20, padding: 18 },
  coin: { fontSize: 34, textAlign: 'center' },
  title: {
    marginTop: 6,
    fontSize: 19,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
  },
  proof: {
    marginTop: 6,
    fontSize: 14,
    fontWeight: '700',
    textAlign: 'center',
    color: colors.greenVal,
  },
  text: { ...mintType.body, marginTop: 8, textAlign: 'center' },
  gains: { flexDirection: 'row', marginTop: 16 },
  gain: { flex: 1, alignItems: 'center' },
  gainName: { fontSize: 14, fontWeight: '800', textAlign: 'center', color: colors.text1 },
  main: { minHeight: 52, marginTop: 10, marginBottom: 4 },
});
