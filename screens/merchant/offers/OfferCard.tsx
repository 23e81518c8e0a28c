/*
 * Shows one offer as a card: photo, title and price line on top, then its cost in diamonds and its
 * state, then the claims with a link to the next step. The texts are worked out from the offer by
 * small functions below, which mostly branch on `status`. The card changes nothing itself: the
 * menu gets `onChanged` to report back to the list, and the links go through `onNavigate`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Card, Row } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Icon } from '@/platform/Icon';
import type { MerchantOffer } from '@/screens/merchant/calls';
import { ListingPhoto, OfferPill } from '@/screens/merchant/kit';
import { dayOf, paysText, shillings } from '@/screens/merchant/texts';
import { c, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';
import { GemPill } from './GemPill';
import { titleOf, useOfferMenu } from './useOfferMenu';

interface OfferCardProps {
  offer: MerchantOffer;
  onNavigate: Navigate;
  /** Whether the member may change the offer. */
  mayChange: boolean;
  onChanged: () => void;
}

/**
 * Used for both the note and the "Top up" link, so the two appear together. An offer paused for
 * another reason gets neither.
 */
const isOutOfFunds = ({ status, pausedReason }: MerchantOffer) =>
  status === 'paused' && pausedReason === 'funding';

export function OfferCard({ offer, onNavigate, mayChange, onChanged }: OfferCardProps) {
  // Called even when the member may not change the offer, because hooks must run in the same order
  // on every render; `mayChange` hides just the button.
  const openMenu = useOfferMenu(offer, onNavigate, onChanged);
  const { id, status, item, diamonds } = offer;
  // Also the hint of the menu button, whose label is the same on all cards, so that a screen
  // reader can tell whose actions it opens.
  const title = titleOf(offer);
  const note = noteOf(offer);
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <ListingPhoto uri={item.photoUrl} size={60} />
        <View style={styles.words}>
          <Text numberOfLines={2} style={styles.title}>
            {title}
          </Text>
          <PriceLine offer={offer} />
        </View>
        {mayChange && (
          <Pressable
            role="button"
            aria-label="Offer actions"
            accessibilityHint={title}
            onPress={openMenu}
            style={({ pressed }) => [styles.menu, pressed && styles.pressed]}
          >
            <Icon name="ellipsis-vertical" size={20} color={c.textSoft} />
          </Pressable>
        )}
      </Row>
      <Row style={styles.state}>
        <GemPill text={`${diamonds} diamonds to unlock`} />
        <Row style={styles.stand}>
          <OfferPill status={status} />
          {note && <Text style={type.small}>{note}</Text>}
        </Row>
      </Row>
      <Row style={styles.foot}>
        <Text style={styles.claims}>{claimsOf(offer)}</Text>
        {status === 'draft' && (
          <TextLink
            title="Continue ›"
            onPress={() => onNavigate('merchant-offer-new', { offerId: id })}
          />
        )}
        {isOutOfFunds(offer) && (
          <TextLink title="Top up ›" onPress={() => onNavigate('merchant-offer-topup')} />
        )}
      </Row>
    </Card>
  );
}

function PriceLine({ offer }: Pick<OfferCardProps, 'offer'>) {
  const { status, customerPrice } = offer;
  // Must come before the price check, so that a draft without a price still gets its line.
  if (status === 'draft') return <Text style={type.small}>Finish setup to publish</Text>;
  // Compares with undefined so that a price of 0 still gets a line.
  if (customerPrice === undefined) return null;
  return <Text style={type.small}>{`Customer pays ${paysText(offer)}`}</Text>;
}

/**
 * Gives an empty string when there is nothing to add, which the card treats as no note. That is
 * the case for an active offer without an end and for an ended one.
 */
function noteOf(offer: MerchantOffer): string {
  const { status, startsAt, endsAt, pausedReason, discountKes } = offer;
  if (status === 'scheduled') return `Starts ${dayOf(startsAt)}`;
  if (status === 'active' && endsAt) return `Ends ${dayOf(endsAt)}`;
  if (isOutOfFunds(offer)) return 'Balance ran out';
  const isPriceTooLow = status === 'paused' && pausedReason === 'price';
  return isPriceTooLow ? `Until the price is above ${shillings(discountKes)}` : '';
}

/**
 * Savings of 0 and a missing maximum are left out: 3 claims with nothing saved and a maximum of 50
 * end in "· of 50".
 */
function claimsOf({ claims, savedKes, maxRedemptions }: MerchantOffer): string {
  const savedText = savedKes ? ` · ${shillings(savedKes)} saved` : '';
  return `${pluralize(claims, 'claim')}${savedText}${maxRedemptions ? ` · of ${maxRedemptions}` : ''}`;
}

/**
 * The menu button is 44 by 44 to be easy to hit around its icon of 20; the negative margins pull
 * the extra space towards the card's corner.
 */
const styles = StyleSheet.create({
  card: { paddingBottom: 0 },
  head: { alignItems: 'flex-start', gap: 12 },
  words: { flex: 1, gap: 3 },
  title: { fontSize: 15, fontWeight: '700', color: c.text },
  menu: {
    width: 44,
    height: 44,
    marginTop: -8,
    marginRight: -10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.6 },
  state: { flexWrap: 'wrap', justifyContent: 'space-between', gap: 8, marginTop: 10 },
  stand: { flexWrap: 'wrap', gap: 8 },
  foot: {
    justifyContent: 'space-between',
    gap: 10,
    minHeight: 44,
    marginTop: 10,
    paddingVertical: 6,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: c.border,
  },
  claims: { ...type.small, flexShrink: 1 },
});
