/*
 * Shows the last welcome after sign-up: a greeting by first name, the bonus the account starts
 * with and one button that calls `onNext`. The name comes from the signed-in user, and everything
 * else is fixed text.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Screen } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { Mint } from '@/member-frame/kit/palette';
import { Icon } from '@/platform/Icon';
import { useAuth } from '@/services/auth';
import { colors, mintType } from '@/theme/colors';

export function AllSetScreen({ onNext }: { onNext: () => void }) {
  const { user } = useAuth();
  // Keeps what stands before the first space, so "Jo Ann Bell" is greeted as "Jo". A missing user
  // gives undefined and a blank name gives an empty string. `||` catches both, where `??` would
  // let the empty string through.
  const name = user?.name.split(' ')[0] || 'Member';
  return (
    <Mint>
      <Screen
        centred
        footer={<Button title="Start playing" onPress={onNext} style={styles.main} />}
      >
        <Headline
          symbol={
            <Disc size={108} background={colors.btnBg}>
              <Icon name="checkmark" size={58} color={colors.btnInk} />
            </Disc>
          }
          title={`You're all set, ${name}!`}
          text="Your account is ready. You've got 3,000 Silver — enough for 3 free practice plays to learn the ropes!"
        />
        <Card style={styles.card}>
          <Text style={styles.label}>WELCOME BONUS</Text>
          <Text style={styles.amount}>🥈 3,000 Silver</Text>
          <Text style={styles.line}>3 practice plays · learn the format · no cash needed</Text>
        </Card>
      </Screen>
    </Mint>
  );
}

/**
 * The button's `minHeight` lets it grow with larger system text instead of cutting its title off.
 */
const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: 4 },
  label: { fontSize: 12, fontWeight: '800', letterSpacing: 1, color: colors.greenVal },
  amount: { fontSize: 24, fontWeight: '800', color: colors.text1 },
  line: { ...mintType.body, textAlign: 'center' },
  main: { minHeight: 54 },
});
