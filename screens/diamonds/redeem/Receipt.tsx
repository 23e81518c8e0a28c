/*
 * Shows a confirmed redemption: reference and time, the item, what is left to pay, the change in
 * diamonds, and ways to go on. Almost everything is drawn from the receipt passed in, whose
 * merchant and offer are a copy made at the time of payment, so later changes in the shop don't
 * alter it. The exception is the live check, which takes the redemption's id and shows its present
 * state. Leaving the screen and reporting a problem go through the navigation callbacks and a
 * separate dialog.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { CheckedMark } from '@/member-frame/cards/CheckedMark';
import { Initials } from '@/member-frame/cards/Initials';
import { stillToPay } from '@/member-frame/data/merchants';
import { Button, Card, Heading, Screen } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Gem } from '@/member-frame/kit/Gem';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { askToReport, type ReportTexts } from '@/screens/diamonds/askToReport';
import { isPriced } from '@/screens/diamonds/price';
import { c, radius, space, type } from '@/theme/tokens';
import { formatCount, ksh } from '@/utils/currency';
import { shortDateAndTime } from '@/utils/dates';
import { CHECK_CONNECTION } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import { serverTime } from '@/utils/time';
import { LiveCheck } from './LiveCheck';
import { Price } from './OfferBanner';
import type { PaidOffer, StoredReceipt } from './receipts';

interface ReceiptProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  /**
   * May come from storage rather than from a redemption made just now, so the screen must not rely
   * on the offer still being listed.
   */
  receipt: StoredReceipt;
}

/** The receipt that the member shows the cashier after the discount is confirmed. */
export function Receipt({ receipt, onNavigate: go, onBack }: ReceiptProps) {
  // newBalance is the balance after the diamonds were taken. The previous balance isn't stored but
  // calculated by adding them back: a new balance of 80 with 20 spent shows 100. It describes the
  // moment of redemption, not the member's balance today.
  const { redemption, newBalance, of: paidOffer } = receipt;
  const { merchant } = paidOffer;
  // The redemption's id, not the offer's. The reference shown to the cashier, the live check and a
  // problem report all use it, so they refer to the same redemption.
  const { id } = redemption;
  // Both buttons lead to this merchant; "Continue shopping" also opens the items tab.
  const merchantId = merchant.id;
  return (
    <Screen title="Discount confirmed" onBack={onBack}>
      <View style={styles.hero}>
        <Disc size={58} background={c.green}>
          <Icon name="checkmark" size={34} color={c.white} />
        </Disc>
        <Heading style={type.h2}>Offer redeemed!</Heading>
        <Text style={[type.body, styles.centred]}>
          {`Your discount has been confirmed at ${merchant.name}.`}
        </Text>
        <View style={styles.cells}>
          <Cell label="Redemption reference" value={`#RD-${id}`} />
          <Cell label="Confirmed at" value={shortDateAndTime(serverTime(redemption.redeemedAt))} />
        </View>
      </View>
      <BoughtItem receipt={receipt} />
      <View style={styles.pay}>
        <Text style={styles.sum}>{payText(paidOffer)}</Text>
        <Text style={[type.small, styles.centred]}>
          This confirms your Brivano discount only. Pay the merchant using their accepted payment
          method.
        </Text>
      </View>
      <View style={styles.diamonds}>
        <Gem size={26} />
        <View style={styles.words}>
          <Text style={type.h3}>{`${formatCount(redemption.diamondsSpent)} diamonds used`}</Text>
          <Text
            style={type.small}
          >{`Previous balance: ${formatCount(newBalance + redemption.diamondsSpent)}`}</Text>
          <Text style={styles.balance}>{`New balance: ${formatCount(newBalance)} diamonds`}</Text>
        </View>
      </View>
      <LiveCheck redemptionId={id} />
      <ListRow
        icon="receipt-outline"
        title="View in your redemption history"
        onPress={() => go('community-history')}
      />
      <Button
        title="Done"
        onPress={() => go('community-merchant', { merchantId })}
        style={styles.done}
      />
      <Button
        title="Continue shopping"
        variant="secondary"
        onPress={() => go('community-merchant', { merchantId, tab: 'items' })}
      />
      <TextLink muted title="Report a problem" onPress={() => askToReport(id, REPORT_TEXTS)} />
    </Screen>
  );
}

/**
 * Words the payment line for the two kinds of merchant. The amount brings its own leading space,
 * so that leaving it out for an offer without a price doesn't leave a double space: "Pay at the
 * counter" or "Pay the seller". With an amount of "KSh 450" the first becomes "Pay KSh 450 at the
 * counter".
 */
function payText({ merchant, offer }: PaidOffer): string {
  const amount = isPriced(offer) ? ` ${stillToPay(offer)}` : '';
  return merchant.isOnlineOnly ? `Pay the seller${amount}` : `Pay${amount} at the counter`;
}

/**
 * Similar to the cell in the balance strip, but the value can be selected, so the member can copy
 * the redemption reference.
 */
function Cell({ label, value }: { label: string; value: string }) {
  return (
    <View accessible aria-label={`${label}: ${value}`} style={styles.cell}>
      <Text style={styles.label}>{label}</Text>
      <Text selectable style={styles.value}>
        {value}
      </Text>
    </View>
  );
}

/**
 * Combines two sources: the redemption knows what was saved, while the copied offer supplies the
 * picture and the prices. The copy holds no discount amount, which is why the saving is read from
 * the redemption.
 */
function BoughtItem({ receipt: { redemption, of: paidOffer } }: Pick<ReceiptProps, 'receipt'>) {
  const { merchant, offer } = paidOffer;
  const { item } = offer;
  // Uses || and not ??, so an empty name in the redemption also falls back to the name in the
  // offer.
  const itemName = redemption.itemName || offer.itemName;
  // The pair of prices follows the same isPriced() test as the payment line, so the two agree on
  // whether there is an amount to show.
  return (
    <Card>
      <View style={styles.row}>
        <Initials name={merchant.name} />
        <View style={styles.words}>
          <View style={styles.merchant}>
            <Text numberOfLines={1} style={[type.h3, styles.name]}>
              {merchant.name}
            </Text>
            <CheckedMark date={merchant.verifiedOn} />
          </View>
          {merchant.addressText && (
            <Text numberOfLines={1} style={type.small}>
              {merchant.addressText}
            </Text>
          )}
        </View>
      </View>
      <View style={[styles.row, styles.item]}>
        <Picture
          source={mediaSource(item.photoUrl)}
          fit="contain"
          style={styles.photo}
          fallback={<Icon name="pricetag-outline" size={26} color={c.green} />}
        />
        <View style={[styles.words, styles.loose]}>
          <Text style={type.h3}>{itemName}</Text>
          <Text style={styles.pill}>{`KSh ${redemption.shillingsSaved} discount applied`}</Text>
          {isPriced(offer) && (
            <View style={styles.prices}>
              <Price label="Regular price" value={ksh(item.priceKes)} isOld />
              <Price label="Amount to pay" value={stillToPay(offer)} />
            </View>
          )}
        </View>
      </View>
    </Card>
  );
}

/**
 * Success and failure are pairs of a title and a message. The constant stands below the component
 * that uses it, which works because it is read when the link is pressed, long after the module has
 * been evaluated.
 */
const REPORT_TEXTS: ReportTexts = {
  title: 'Report a problem',
  question: 'What went wrong?',
  notHonoured: 'The merchant did not honour it',
  success: ['Reported', 'A moderator will review it. Reporting does not refund automatically.'],
  failure: ['Could not report', CHECK_CONNECTION],
};

/**
 * Several styles are meant to be combined, and their order in the array counts: loose must follow
 * words to widen its gap from 2 to 6, and item adds a divider to a plain row. The merchant's name
 * may shrink, so a long one is shortened and the mark beside it keeps its place.
 */
const styles = StyleSheet.create({
  hero: {
    alignItems: 'center',
    gap: 6,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  centred: { textAlign: 'center' },
  cells: { flexDirection: 'row', alignSelf: 'stretch', gap: 10, marginTop: 8 },
  cell: {
    flex: 1,
    gap: 2,
    padding: 10,
    borderRadius: radius.sm,
    backgroundColor: c.white,
  },
  label: { fontSize: 12, color: c.muted },
  value: { fontSize: 15, fontWeight: '800', color: c.text },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, gap: 2 },
  loose: { gap: 6 },
  merchant: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  name: { flexShrink: 1 },
  item: {
    marginTop: 12,
    paddingTop: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: c.border,
  },
  photo: { width: 72, height: 72, borderRadius: radius.sm, backgroundColor: c.surface2 },
  pill: {
    alignSelf: 'flex-start',
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderRadius: 11,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '700',
    color: c.greenDark,
    backgroundColor: c.greenSoft,
  },
  prices: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 18, rowGap: 4 },
  pay: {
    alignItems: 'center',
    gap: 4,
    marginBottom: space.md,
    padding: space.md,
    borderWidth: 1.5,
    borderColor: c.green,
    borderRadius: radius.md,
  },
  sum: { fontSize: 19, fontWeight: '800', textAlign: 'center', color: c.greenDark },
  diamonds: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  balance: { fontSize: 14, fontWeight: '700', color: c.greenDark },
  done: { marginTop: 16, marginBottom: 10 },
});
