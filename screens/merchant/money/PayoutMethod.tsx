/*
 * Shows the M-Pesa number that payouts go to, or that there is none yet, with a link to set or
 * change it. It changes nothing itself: the earnings screen passes an onChange that opens the page
 * for the payout number.
 */
import { StyleSheet, Text } from 'react-native';
import { Card, Heading, Row } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Icon } from '@/platform/Icon';
import type { MerchantPayout } from '@/screens/merchant/calls';
import { c, type } from '@/theme/tokens';

interface PayoutMethodProps {
  payout: MerchantPayout;
  onChange: () => void;
}

/** Where the earnings go. */
export function PayoutMethod({ payout, onChange }: PayoutMethodProps) {
  // The flag, not the masked text, picks both the link's title and the line below, so "Add" always
  // goes with "No number yet".
  const { hasPayoutPhone, payoutPhoneMasked } = payout;
  return (
    <Card>
      <Row style={styles.head}>
        <Heading>Payout method</Heading>
        <TextLink
          title={hasPayoutPhone ? 'Edit' : 'Add'}
          accessibilityLabel="Change payout number"
          onPress={onChange}
        />
      </Row>
      <Row style={styles.method}>
        <Icon name="phone-portrait-outline" size={22} color={c.green} />
        <Text style={styles.number}>
          {hasPayoutPhone ? `M-Pesa ${payoutPhoneMasked}` : 'No number yet'}
        </Text>
      </Row>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { justifyContent: 'space-between' },
  method: { gap: 10 },
  number: { ...type.body, flex: 1 },
});
