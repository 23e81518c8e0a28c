/*
 * Shows a card that explains redeeming at the counter, with a button that opens the scan page for
 * this shop.
 */
import { StyleSheet, Text } from 'react-native';
import type { MerchantDetail } from '@/member-frame/data/merchants';
import { Button, Card } from '@/member-frame/kit';
import { space, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';

/** Explains how to use an offer in a shop with a counter. */
export function AtCounter({ shop, go }: { shop: MerchantDetail; go: Navigate }) {
  const { merchant, offers } = shop;
  // An online-only shop has no counter to scan at, and without offers there is nothing to redeem.
  // In both cases nothing is rendered, so callers can include the card without checking first.
  if (merchant.isOnlineOnly || offers.length === 0) return null;
  return (
    <Card>
      <Text style={type.h3}>Redeeming at the counter</Text>
      <Text style={[type.small, styles.text]}>
        Scan the QR code on the merchant’s counter. That is what confirms you are in the shop — the
        merchant then honours your discount from their own notification.
      </Text>
      <Button
        title="Scan QR code"
        icon="scan-outline"
        variant="secondary"
        onPress={() => go('community-scan', { merchantId: merchant.id })}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  text: { marginTop: 4, marginBottom: space.md, lineHeight: 19 },
});
