/*
 * Shows how the merchant is paid and asks for the M-Pesa number and a confirmation of whose it is.
 * Both answers live in the form behind `field`, under `payout_phone` and `payout_confirmed`.
 */
import { StyleSheet, Text } from 'react-native';
import { PortalNotice } from '@/member-frame/kit/portal/PortalNotice';
import { Check } from '@/screens/merchant/apply/widgets/Check';
import { Field } from '@/screens/merchant/apply/widgets/Field';
import { space, type } from '@/theme/tokens';
import type { StepProps } from './step';

/**
 * The percentages are fixed text, and nothing here calculates with them. By that text, a
 * customer's payment of 1,000 gives the merchant 950 and leaves 50 as the fee.
 */
export function Payout({ field }: StepProps) {
  return (
    <>
      <PortalNotice
        tone="green"
        icon="wallet-outline"
        text="When an order is collected, 95% of what the customer paid (goods and delivery) goes to your Brivano merchant wallet. Brivano keeps 5%. You withdraw to M-Pesa whenever you like."
      />
      <Field
        label="M-Pesa number *"
        placeholder="0712 345 678"
        keyboardType="phone-pad"
        {...field('payout_phone')}
      />
      <Text style={styles.note}>
        Refunds after a cancellation are taken from what you would have been paid.
      </Text>
      <Check
        label="This M-Pesa number belongs to me or to the business."
        {...field('payout_confirmed')}
      />
    </>
  );
}

const styles = StyleSheet.create({
  note: { ...type.small, marginTop: space.sm, marginBottom: space.md, lineHeight: 19 },
});
