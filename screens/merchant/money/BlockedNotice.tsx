/*
 * Decides what keeps the owner from withdrawing and puts it into words. The earnings screen asks
 * blockReasonOf first, hides the payout button and the form if there is a reason, and then passes
 * that reason to BlockedNotice.
 */
import { Text } from 'react-native';
import { Card } from '@/member-frame/kit';
import { dayAndTime, PortalNotice } from '@/member-frame/kit/portal';
import type { MerchantPayout } from '@/screens/merchant/calls';
import { type } from '@/theme/tokens';

/** Returns why the owner can't withdraw, whatever the balance. */
export function blockReasonOf({ holdUntil, canWithdraw, hasPayoutPhone }: MerchantPayout) {
  // The first match wins: a shop that is both on hold and paused reports 'hold'.
  if (holdUntil) return 'hold';
  if (!canWithdraw) return 'paused';
  return hasPayoutPhone ? undefined : 'phone';
}

interface BlockedNoticeProps extends Pick<MerchantPayout, 'holdUntil'> {
  reason: ReturnType<typeof blockReasonOf>;
}

export function BlockedNotice({ reason, holdUntil }: BlockedNoticeProps) {
  if (reason === 'hold') {
    return (
      <PortalNotice
        text={`Payouts start again ${dayAndTime(holdUntil)}. We pause them for 24 hours after the payout number changes, in case it wasn't you.`}
      />
    );
  }
  // 'phone' gets no notice, since PayoutMethod already says "No number yet".
  if (reason !== 'paused') return null;
  return (
    <Card>
      <Text style={type.body}>Your shop is paused by Brivano. Contact support to withdraw.</Text>
    </Card>
  );
}
