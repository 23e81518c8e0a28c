/*
 * Explains to the owner how payouts are worked out, both as a pressable panel and as an alert that
 * can be opened without it. The earnings screen shows the panel and also gives explainPayouts to
 * its info button, so both places open the same text.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { bvAlert } from '@/services/alert';
import { c, radius, space } from '@/theme/tokens';

/**
 * Takes no arguments, so it can be handed to onPress as it is.
 */
export const explainPayouts = () =>
  bvAlert(
    'How payouts work',
    'When a customer collects an order, 95% of what they paid (after any refund) is added here; Brivano keeps 5%. Withdraw whenever you like; it goes to your registered M-Pesa number and Brivano pays the M-Pesa fee.',
  );

/** Says which orders count as earnings, and explains more when pressed. */
export function AboutPayouts() {
  return (
    <Pressable
      role="button"
      onPress={explainPayouts}
      style={({ pressed }) => [styles.about, pressed && styles.pressed]}
    >
      <Text style={styles.aboutText}>
        Payouts include collected, paid orders after refunds.{' '}
        <Text style={styles.link}>How payouts work ›</Text>
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  about: {
    marginBottom: space.lg,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.orangeSoft,
  },
  pressed: { opacity: 0.75 },
  aboutText: { fontSize: 14, lineHeight: 20, color: c.goldDark },
  link: { fontWeight: '700' },
});
