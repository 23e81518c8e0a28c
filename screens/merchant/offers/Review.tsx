/*
 * Lets a merchant check a stored offer and put it on sale. Review turns the offer and the diamond
 * balance into three checks, which decide the icons shown, the top-up button and, together with
 * the merchant's own confirmation, whether publishing is possible. Preview and Facts only display
 * the offer; each edit control leads back to the form with the offer's id. A successful publish
 * ends in an alert that fits the new state and then in the offer list, while a failure leaves the
 * merchant here with the problem text.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { Check, dayAndTime } from '@/member-frame/kit/portal';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { LiveRegionText } from '@/platform/LiveRegion';
import { type Listing, type MerchantOffer, workspaceApi } from '@/screens/merchant/calls';
import { EditRow, ListingPhoto, PartHeading, PausedNotice } from '@/screens/merchant/kit';
import { dayOf, hasVat, paysText, shillings } from '@/screens/merchant/texts';
import { bvAlert } from '@/services/alert';
import { c, type } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';
import { GemPill } from './GemPill';

interface OfferProps {
  offer: MerchantOffer;
  /** The listing it is for. Undefined if that is off sale. */
  listing?: Listing;
}

/**
 * The listing is optional because the offer carries its own item data; the listing is only used
 * for how the price and VAT are worded.
 */
interface ReviewProps extends OfferProps {
  /** The offer balance. */
  balanceDiamonds: number;
  onNavigate: Navigate;
}

/** The last step: shows the offer as members will see it, and publishes it. */
export function Review({ offer, listing, balanceDiamonds, onNavigate }: ReviewProps) {
  const { id, item, startsAt, maxRedemptions, maxSavingsKes } = offer;
  // Starts unticked on each mount, so a confirmation is not stored with the offer.
  const [isConfirmed, setConfirmed] = useState(false);
  // The id is part of the name, so publishing offer 3 and publishing offer 4 are told apart.
  const publishing = useAction(workspaceApi.publishOffer, {
    once: {
      name: `publishing offer ${id}`,
      describe: () => [`your offer on ${item.name}`, 'published'],
      check: async () => {
        // Reads the offer afresh, because the one in the props was loaded before publishing. If it
        // is still a draft, the publish had no effect and NOTHING_DONE says so. Any other status
        // means it went through, and the stored offer is returned in the form that onDone expects.
        const latest = await workspaceApi.offer(id);
        return latest.offer.status === 'draft' ? NOTHING_DONE : latest.offer;
      },
    },
    onDone(publishedOffer) {
      // The scheduled case comes first, so an offer with a later start gets its start time as the
      // message even if the shop is paused. The paused text is for offers that have started but
      // can't be unlocked yet.
      if (publishedOffer.status === 'scheduled') {
        bvAlert('Offer scheduled', `It starts ${dayAndTime(publishedOffer.startsAt)}.`);
      } else if (publishedOffer.shopPaused) {
        bvAlert('Offer published', 'Members can unlock it once your shop is open again.');
      } else bvAlert('Offer is live', 'Members can now unlock it with diamonds.');
      onNavigate('merchant-offers');
    },
  });
  // Shared by the rows of Facts and the "Back to edit" button. Passing the id makes the form open
  // this offer and not a new one.
  const editOffer = () => onNavigate('merchant-offer-new', { offerId: id });
  const checks = checksOf(offer, balanceDiamonds);
  // Publishing needs the tick and all three checks. With a balance of 39 for an offer of 40
  // diamonds, the button stays disabled even after the merchant has confirmed.
  const isReady = isConfirmed && Object.values(checks).every(({ isMet }) => isMet);

  // The publish button is also disabled while a publish is running, so a second press can't start
  // another. The savings notice is left out when the maximum is 0, as there would be no amount to
  // warn about.
  return (
    <>
      {offer.shopPaused && <PausedNotice onNavigate={onNavigate} />}
      <Notice
        tone="orange"
        icon="alert-circle-outline"
        title="Check everything before publishing"
        text={
          startsAt
            ? `This offer starts ${dayAndTime(startsAt)}.`
            : 'This offer will start immediately after it is published.'
        }
      />
      <PartHeading text="Customer preview" />
      <Preview offer={offer} listing={listing} />
      <PartHeading text="Offer details" />
      <Facts offer={offer} listing={listing} onEdit={editOffer} />
      <Card>
        {Object.values(checks).map(({ isMet, text }) => (
          <Row key={text} style={styles.check}>
            <Icon
              name={isMet ? 'checkmark-circle' : 'alert-circle'}
              size={20}
              color={isMet ? c.green : c.red}
            />
            <Text style={styles.grows}>{text}</Text>
          </Row>
        ))}
        {!checks.balance.isMet && (
          <Button
            title="Top up offer balance"
            variant="secondary"
            onPress={() => onNavigate('merchant-offer-topup')}
            style={styles.topUp}
          />
        )}
      </Card>
      {maxSavingsKes > 0 && (
        <Notice tone="orange" title="Maximum customer savings">
          <Text style={type.h1}>{shillings(maxSavingsKes)}</Text>
          <Text style={type.small}>
            {`If all ${maxRedemptions} redemptions are used. It comes from your offer balance; it is not a platform fee.`}
          </Text>
        </Notice>
      )}
      <Check
        isOn={isConfirmed}
        label="I confirm the offer details and customer price are correct."
        sub="Publishing creates a live customer offer. Existing claims keep their recorded terms."
        onPress={() => setConfirmed(!isConfirmed)}
      />
      {publishing.problem && (
        <LiveRegionText urgent style={styles.problem}>
          {publishing.problem}
        </LiveRegionText>
      )}
      <Row style={styles.buttons}>
        <Button title="Back to edit" variant="secondary" onPress={editOffer} style={styles.half} />
        <Button
          title={publishing.busy ? 'Publishing…' : 'Publish offer'}
          icon="shield-checkmark-outline"
          disabled={!isReady || publishing.busy}
          onPress={() => void publishing.run(id)}
          style={styles.half}
        />
      </Row>
    </>
  );
}

/**
 * Works out the checks from the offer and the balance alone, so they are up to date on each
 * render. Review shows them in the order of the keys here and uses each text as its React key, so
 * no two texts may be equal.
 */
function checksOf(
  { item, priceChanged, endsAt, maxRedemptions, ...offer }: MerchantOffer,
  balance: number,
) {
  // Compares with the diamonds of the offer itself, not multiplied by maxRedemptions. An exact
  // match is enough: 40 covers 40, 39 does not.
  const isCovered = balance >= offer.diamonds;
  // Review reads the balance entry by name to offer a top-up, so that key has to stay; the others
  // are only reached through Object.values.
  return {
    listing: {
      isMet: !priceChanged && Boolean(item.price),
      text: priceChanged
        ? 'The listing price changed. Edit the offer.'
        : 'Product is published and priced',
    },
    balance: {
      isMet: isCovered,
      text: isCovered
        ? `Offer balance covers it (${formatWhole(balance)} diamonds)`
        : `Offer balance too low: ${balance} of ${offer.diamonds} diamonds needed`,
    },
    schedule: {
      isMet: endsAt !== '' && maxRedemptions > 0,
      text: 'Schedule and limits are set',
    },
  };
}

/**
 * Name, photo and prices come from the offer, so the preview still works when the listing is
 * undefined.
 */
function Preview({ offer, listing }: OfferProps) {
  const { item, customerPrice, discountKes, diamonds } = offer;
  return (
    <Card style={styles.preview}>
      <ListingPhoto uri={item.photoUrl} size={96} />
      <View style={styles.words}>
        <Text numberOfLines={2} style={type.h3}>
          {item.name}
        </Text>
        <Text style={styles.was}>{shillings(item.price)}</Text>
        <Row style={styles.price}>
          <Text style={type.h1}>{shillings(customerPrice)}</Text>
          <Text style={styles.off}>{`${shillings(discountKes)} OFF`}</Text>
        </Row>
        {hasVat(offer, listing) && <Text style={type.tiny}>+ VAT at checkout</Text>}
        <GemPill text={`Use ${diamonds} diamonds`} />
      </View>
    </Card>
  );
}

function Facts({ offer, listing, onEdit }: OfferProps & { onEdit: () => void }) {
  const { discountKes, diamonds, maxRedemptions, startsAt, endsAt } = offer;
  // The constant assertion keeps each row a fixed triple and each icon a literal name instead of a
  // plain string. Empty values get a readable substitute: 0 redemptions become a dash, and a
  // missing start becomes "Immediately".
  const facts = [
    ['cash-outline', 'Customer saving', shillings(discountKes)],
    ['pricetag-outline', 'Customer pays', paysText(offer, listing)],
    ['diamond-outline', 'Diamonds to unlock', String(diamonds)],
    ['people-outline', 'Maximum redemptions', String(maxRedemptions || '—')],
    ['play-outline', 'Starts', dayAndTime(startsAt) || 'Immediately'],
    ['flag-outline', 'Ends', dayOf(endsAt) || 'Not set'],
  ] as const;
  // The titles serve as keys and so must differ. With six rows, the one at index 5 is marked as
  // the last.
  return (
    <Card>
      {facts.map(([icon, title, value], index) => (
        <EditRow
          key={title}
          icon={icon}
          title={title}
          value={value}
          onEdit={onEdit}
          last={index === facts.length - 1}
        />
      ))}
    </Card>
  );
}

/**
 * The discount badge hides its overflow because iOS otherwise paints the background of a Text
 * beyond its rounded corners.
 */
const styles = StyleSheet.create({
  check: { gap: 10, paddingVertical: 6 },
  grows: { ...type.body, flex: 1 },
  topUp: { marginTop: 8 },
  problem: { marginTop: 8, fontSize: 14, color: c.red },
  buttons: { alignItems: 'stretch', gap: 10, marginTop: 10 },
  half: { flex: 1 },
  preview: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, gap: 4 },
  was: { ...type.small, textDecorationLine: 'line-through' },
  price: { flexWrap: 'wrap', gap: 8 },
  off: {
    overflow: 'hidden',
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 8,
    fontSize: 12,
    fontWeight: '800',
    color: c.white,
    backgroundColor: c.green,
  },
});
