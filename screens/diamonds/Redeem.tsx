/*
 * Takes a member from an offer to a receipt. The page loads the offer, the wallet and any stored
 * receipt, then shows one of three views: the receipt, a notice that the offer is used, or the
 * confirmation, which may first ask for a scan at the counter. Confirming checks the price again,
 * redeems under an idempotency key and stores the receipt, which switches the view. If a reply is
 * lost, the page stays open for another try, and the checks on balance and scan are lifted.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import { diamondRepository, type Redemption } from '@/member-frame/data/diamonds';
import { merchantRepository } from '@/member-frame/data/merchants';
import { readWallet } from '@/member-frame/data/useV1Diamonds';
import { Async, Button, Screen } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useUnfinished } from '@/services/unfinishedItems';
import { c } from '@/theme/tokens';
import { number, text } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { Refused } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { NotConfirmed } from './NotConfirmed';
import { BalanceStrip } from './redeem/BalanceStrip';
import { Breakdown } from './redeem/Breakdown';
import { CounterFirst } from './redeem/CounterFirst';
import { OfferBanner } from './redeem/OfferBanner';
import { Receipt } from './redeem/Receipt';
import {
  keepReceipt,
  type PaidOffer,
  paidOfferOf,
  readReceipt,
  receipts,
  type StoredReceipt,
} from './redeem/receipts';
import { useCodedAction } from './useCodedAction';

/** Redeems one offer with diamonds. The member pays the rest of the price to the merchant. */
export default function V1Redeem(props: Omit<ScreenProps, 'onForward' | 'isRestored'>) {
  const { params, onNavigate: go, onBack, onBalanceChange } = props;
  const offerId = number(params.offerId);
  const merchantId = number(params.merchantId);
  // An empty token becomes undefined, so it counts as not scanned.
  const scanToken = text(params.scanToken) || undefined;
  const load = useAsync(() => loadOffer(merchantId, offerId), [merchantId, offerId]);
  const { data } = load;
  const receipt = useUnfinished(receipts, offerId);
  // True once this screen has redeemed the offer itself. `data.isReversed` was loaded earlier and
  // may describe an older receipt, so it must not hide the new one.
  const [isNew, setNew] = useState(false);
  const confirming = useCodedAction(
    async (paidOffer: PaidOffer) => {
      // Read once and used both in the request and around it, so the two can't differ.
      const key = currentIdempotencyKey();
      // The server takes the current price without asking, so stop if it has risen.
      if (data && (await isDearer(data))) throw new Refused('price_changed', 'price_changed');
      const request = { offerId: paidOffer.id, scanToken, idempotencyKey: key };
      // The receipt is stored before the action counts as done. The offer is stored with it, so
      // the receipt can show what was bought without loading it again.
      return keepReceipt({
        ...(await withIdempotencyKey(key, () => diamondRepository.redeem(request))),
        of: paidOffer,
      });
    },
    () => {
      // Runs only after success, so a refused or lost try neither opens the receipt nor reports a
      // new balance.
      setNew(true);
      onBalanceChange();
    },
    {
      once: {
        name: `discount ${offerId}`,
        describe: ({ offer }) => [`your discount on ${offer.itemName}`, 'confirmed'],
        newKey,
        list: diamondRepository.redemptions,
        match: findRedemption,
        awayButton: {
          title: 'Show the receipt',
          // Leads back to this same page, which shows the receipt if one is stored for the offer.
          openPage: () => go('community-redeem', { offerId, merchantId, scanToken }),
        },
      },
    },
  );
  // If the redemption was reversed, the member can redeem the offer again.
  if (receipt && (isNew || !data?.isReversed)) {
    return <Receipt receipt={receipt} onNavigate={go} onBack={onBack} />;
  }

  // The refusal code covers an offer that was used elsewhere after this page had loaded, when
  // `isUsed` is still false.
  if (data && (data.offer.isUsed || confirming.code === 'already_redeemed')) {
    return (
      <Screen title="Redeem offer" onBack={onBack}>
        <OfferBanner offer={data.offer} />
        <Notice
          icon="checkmark-circle"
          title="You have used this offer"
          text="You can only use it once. Your discount is in your redemption history."
        />
        <Button title="See your redemption history" onPress={() => go('community-history')} />
      </Screen>
    );
  }

  // Set while the outcome of an earlier try is unknown.
  const isUnsure = confirming.lostArgs !== undefined;
  // The diamonds may have been paid already. Then the receipt needs no balance and no new scan.
  const mayBeRedeemed = isUnsure && !confirming.busy;
  // False until the data has loaded. Sellers that are online only have no counter, so they need no
  // scan.
  const mustScan = Boolean(data && !data.merchant.isOnlineOnly && !scanToken && !isUnsure);
  // Counts earned diamonds only: with a cost of 50 and 40 earned, 10 are missing. `Math.max` keeps
  // a surplus from becoming negative. While a try is unsure this is 0, because the balance may
  // already lack the 50 that were paid, and the button must stay usable.
  const shortfall =
    data && !isUnsure ? Math.max(0, data.offer.diamondCost - data.wallet.earned) : 0;
  // `manual` is added only if it is set, so the usual route parameters don't contain it.
  const openScanner = (manual?: true) =>
    go('community-scan', { merchantId, offerId, ...(manual && { manual }) });
  // Built once for two places: the footer beside the confirm button, or the page body if a scan is
  // needed, since there is no footer then. A refusal about the scan token gets a button to scan
  // again, because repeating the request with the old token wouldn't help.
  const refusalNotice = confirming.refusal && (
    <Notice tone="red" icon="alert-circle" text={confirming.refusal}>
      {confirming.code.startsWith('scan_token') && (
        <Button title="Scan again" variant="secondary" onPress={() => openScanner()} />
      )}
    </Notice>
  );
  return (
    <Screen
      title={mustScan ? 'Redeem offer' : 'Confirm redemption'}
      onBack={onBack}
      missing={
        !mustScan && shortfall > 0 && { text: `You need ${pluralize(shortfall, 'more diamond')}.` }
      }
      footer={
        data &&
        !mustScan && (
          <>
            {refusalNotice}
            <Button
              title={
                confirming.busy
                  ? 'Confirming…'
                  : `Confirm and use ${data.offer.diamondCost} diamonds`
              }
              disabled={confirming.busy || shortfall > 0}
              onPress={() => void confirming.run(paidOfferOf(data.merchant, data.offer))}
            />
          </>
        )
      }
    >
      <Async load={load}>
        {({ merchant, offer, wallet }) => (
          <>
            {mustScan && (
              <Notice
                icon="location-outline"
                title={`At ${merchant.name}?`}
                text="Scan the merchant’s QR code at the counter to redeem."
              />
            )}
            <OfferBanner offer={offer} />
            {mayBeRedeemed ? (
              <NotConfirmed
                title="You may have redeemed this already"
                text="We can’t tell whether your last try worked. Confirm again to see your receipt. Your diamonds are only used once."
              />
            ) : (
              <BalanceStrip wallet={wallet} cost={offer.diamondCost} />
            )}
            {mustScan ? (
              <CounterFirst
                merchant={merchant}
                offer={offer}
                shortfall={shortfall}
                onScan={openScanner}
              />
            ) : (
              <Breakdown merchant={merchant} offer={offer} />
            )}
            {scanToken && (
              <Text style={styles.scanned}>
                {`✓ QR scanned at ${merchant.name}. This confirmation is valid for a few minutes.`}
              </Text>
            )}
            {!mustScan && (
              <Text style={styles.note}>
                {merchant.isOnlineOnly
                  ? 'Your diamonds are used when you confirm. Send the seller your reference to claim the discount.'
                  : 'Your diamonds are used when you confirm, and the merchant is notified of the discount to give you.'}
              </Text>
            )}
            {mustScan && refusalNotice}
          </>
        )}
      </Async>
    </Screen>
  );
}

async function loadOffer(merchantId: number, offerId: number) {
  // Missing ids give the same error as an unknown offer, without a request.
  if (!merchantId || !offerId) throw new Error('offer_not_found');
  // Read before the first request, so a lost connection can't prevent it.
  const receipt = await readReceipt(offerId);
  const { merchant, offers } = await merchantRepository.get(merchantId);
  const offer = offers.find(({ id }) => id === offerId);
  if (!offer) throw new Error('offer_not_found');
  const wallet = await readWallet(diamondRepository.coins);
  return { merchant, offer, wallet, isReversed: await isReversed(receipt) };
}

/**
 * Loads the merchant again and compares with what the member saw. A rise from 50 to 70 diamonds
 * stops the payment; a fall lets it go on. The price in shillings is checked too, because it can
 * rise while the diamonds stay the same. If this request fails, the error stops the payment as
 * well.
 */
async function isDearer({ merchant, offer }: Awaited<ReturnType<typeof loadOffer>>) {
  const { offers } = await merchantRepository.get(merchant.id);
  // An offer that is gone is compared with itself, so it isn't dearer, and the answer is left to
  // the redeem request.
  const latest = offers.find(({ id }) => id === offer.id) ?? offer;
  return latest.diamondCost > offer.diamondCost || latest.memberPriceKes > offer.memberPriceKes;
}

/**
 * Returns false if the server can't be asked, because members who have paid need their receipt
 * offline too.
 */
async function isReversed(receipt: StoredReceipt | undefined): Promise<boolean> {
  // No receipt means no request, so a first visit doesn't depend on the list of redemptions.
  if (!receipt) return false;
  const redemptions = await diamondRepository.redemptions().catch(() => []);
  return redemptions.some(({ id, state }) => id === receipt.redemption.id && state === 'reversed');
}

/**
 * Rebuilds the receipt from the member's history when the reply to a payment was lost. It compares
 * the names of the merchant and the item, and it skips reversed redemptions, which are no proof of
 * a discount.
 */
async function findRedemption(newRedemptions: readonly Redemption[], paidOffer: PaidOffer) {
  const redemption = newRedemptions.find(
    ({ merchantName, itemName, state }) =>
      merchantName === paidOffer.merchant.name &&
      itemName === paidOffer.offer.itemName &&
      state === 'confirmed',
  );
  if (!redemption) return undefined;
  // The history has no balance, so it is fetched here. The hint for a next offer came only with
  // the lost reply and stays undefined.
  const { total } = await diamondRepository.coins();
  return keepReceipt({ redemption, newBalance: total, nextOfferHint: undefined, of: paidOffer });
}

/**
 * Gives a different key on each call, such as `rdm_5_` followed by the time in milliseconds and a
 * number from 0 to 999999. A retry must therefore reuse the first key and not call this again.
 */
const newKey = ({ id }: PaidOffer): string =>
  `rdm_${id}_${Date.now()}_${Math.floor(Math.random() * 1_000_000)}`;

const styles = StyleSheet.create({
  scanned: { marginBottom: 10, fontSize: 13, lineHeight: 18, color: c.greenDark },
  note: { marginBottom: 14, fontSize: 13, lineHeight: 19, color: c.muted },
});
