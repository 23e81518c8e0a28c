import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { diamondRepository, type RedeemResult } from '../../member-frame/data/diamonds';
import { merchantRepository, type Offer } from '../../member-frame/data/merchants';
import { readWallet } from '../../member-frame/data/useV1Diamonds';
import { Async, Button, Screen } from '../../member-frame/kit';
import { Notice } from '../../member-frame/kit/Notice';
import { useAsync } from '../../member-frame/kit/useAsync';
import { c } from '../../theme/tokens';
import { number, text } from '../../utils/json';
import type { ScreenProps } from '../../utils/routes';
import { NoAnswer } from './NoAnswer';
import { BalanceStrip } from './redeem/BalanceStrip';
import { Breakdown } from './redeem/Breakdown';
import { CounterFirst } from './redeem/CounterFirst';
import { OfferBanner } from './redeem/OfferBanner';
import { Receipt } from './redeem/Receipt';
import { useCoded } from './useCoded';
import { useKeyed, waitingWith } from './useKeyed';

/** Spends diamonds on one offer; what is left of the price is paid to the merchant. */
export default function V1Redeem(props: ScreenProps) {
  const { params, onNavigate: go, onBack, onBalanceChange } = props;
  const offerId = number(params.offerId);
  const merchantId = number(params.merchantId);
  const scanToken = text(params.scanToken) || undefined;
  const page = useAsync(() => load(merchantId, offerId), [merchantId, offerId]);
  const [result, setResult] = useState<RedeemResult>();
  const { data } = page;
  const { waits, send } = useKeyed(nameOf(offerId), () => newKey(offerId), data?.offer);
  const confirming = useCoded(
    () =>
      send((idempotencyKey) => diamondRepository.redeem({ offerId, scanToken, idempotencyKey })),
    (reply) => {
      setResult(reply);
      onBalanceChange();
    },
  );
  if (result && data) {
    return (
      <Receipt
        result={result}
        merchant={data.merchant}
        offer={data.offer}
        onNavigate={go}
        onBack={onBack}
      />
    );
  }

  // Its diamonds may be paid already: the receipt needs neither them nor another scan.
  const mayBeRedeemed = waits && !confirming.busy;
  const gated = Boolean(data && !data.merchant.isOnlineOnly && !scanToken && !waits);
  const missing = data && !waits ? Math.max(0, data.offer.diamondCost - data.wallet.earned) : 0;
  const scan = (manual?: true) =>
    go('community-scan', { merchantId, offerId, ...(manual && { manual }) });
  return (
    <Screen
      title={gated ? 'Redeem offer' : 'Confirm redemption'}
      onBack={onBack}
      footer={
        data &&
        !gated && (
          <Button
            title={
              confirming.busy ? 'Confirming…' : `Confirm and use ${data.offer.diamondCost} diamonds`
            }
            disabled={confirming.busy || missing > 0}
            onPress={confirming.run}
          />
        )
      }
    >
      <Async state={page}>
        {({ merchant, offer, wallet }) => (
          <>
            {gated && (
              <Notice
                icon="location-outline"
                title={`At ${merchant.name}?`}
                text="Scan the merchant’s QR code at the counter to redeem."
              />
            )}
            <OfferBanner offer={offer} />
            {mayBeRedeemed ? (
              <NoAnswer
                title="You may have redeemed this already"
                text="We lost the answer to your earlier try. Confirm again to see your receipt: your diamonds are used only once."
              />
            ) : (
              <BalanceStrip wallet={wallet} cost={offer.diamondCost} />
            )}
            {gated ? (
              <CounterFirst merchant={merchant} offer={offer} missing={missing} onScan={scan} />
            ) : (
              <Breakdown merchant={merchant} offer={offer} />
            )}
            {scanToken && (
              <Text style={styles.scanned}>
                {`✓ QR scanned at ${merchant.name}. This confirmation is valid for a few minutes.`}
              </Text>
            )}
            {!gated && (
              <Text style={styles.note}>
                {merchant.isOnlineOnly
                  ? 'Your diamonds are used when you confirm. Send the seller your reference to claim the discount.'
                  : 'Your diamonds are used when you confirm, and the merchant is notified of the discount to give you.'}
              </Text>
            )}
            {confirming.refusal && (
              <Notice tone="red" icon="alert-circle" text={confirming.refusal}>
                {confirming.code?.startsWith('scan_token') && (
                  <Button title="Scan again" variant="secondary" onPress={() => scan()} />
                )}
              </Notice>
            )}
          </>
        )}
      </Async>
    </Screen>
  );
}

async function load(merchantId: number, offerId: number) {
  if (!merchantId || !offerId) throw new Error('offer_not_found');
  const { merchant, offers } = await merchantRepository.get(merchantId);
  // The last redemption ends an offer, and may be the one whose receipt is still to come.
  const offer =
    offers.find(({ id }) => id === offerId) ??
    ((await waitingWith(nameOf(offerId))) as Offer | undefined);
  if (!offer) throw new Error('offer_not_found');
  return { merchant, offer, wallet: await readWallet(diamondRepository.coins) };
}

const nameOf = (offerId: number): string => `offer ${offerId}`;

const newKey = (offerId: number): string =>
  `rdm_${offerId}_${Date.now()}_${Math.floor(Math.random() * 1_000_000)}`;

const styles = StyleSheet.create({
  scanned: { marginBottom: 10, fontSize: 13, lineHeight: 18, color: c.greenDark },
  note: { marginBottom: 14, fontSize: 13, lineHeight: 19, color: c.muted },
});
