/*
 * Collects the terms of an offer and saves them as a draft on the server. What is typed lives in a
 * form draft; draftOf turns it into the request content, which feeds both the price quote and the
 * saving. The server's quote supplies the prices and diamonds shown, and without one neither
 * button works. Saving hands the stored offer to a callback, which opens either the offer list or
 * the review step.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row } from '@/member-frame/kit';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { Gem } from '@/member-frame/kit/Gem';
import { Field, PortalNotice, Select } from '@/member-frame/kit/portal';
import { FitText } from '@/platform/FitText';
import { Icon } from '@/platform/Icon';
import { LiveRegionText } from '@/platform/LiveRegion';
import {
  type Listing,
  type MerchantOffer,
  type OfferQuote,
  workspaceApi,
} from '@/screens/merchant/calls';
import { ListingPhoto } from '@/screens/merchant/kit';
import { paysText, shillings } from '@/screens/merchant/texts';
import { useServerDraft } from '@/screens/merchant/useServerDraft';
import { bvAlert } from '@/services/alert';
import { c, radius, type } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';
import { toAmountText } from '@/utils/typed';
import { createEntries, draftOf, isComplete } from './entries';
import { Limits } from './Limits';
import { Segments } from './Segments';
import { useQuote } from './useQuote';

interface TermsProps {
  /** The listings on sale. */
  listings: readonly Listing[];
  /** Undefined while the offer is new. */
  offer?: MerchantOffer;
  /** The listing to start with. */
  initialItemId: number;
  /** The offer balance. */
  balanceDiamonds: number;
  onNavigate: Navigate;
}

/**
 * The keys are the discount types sent to the server. The constant assertion keeps them literal,
 * so the key chosen in Segments fits the type entry.
 */
const DISCOUNT_TYPES = [
  { key: 'kes', label: 'KSh off' },
  { key: 'pct', label: 'Percentage' },
] as const;

/** The first step: what members save, on what, and for how long. */
export function Terms({ listings, offer, initialItemId, balanceDiamonds, onNavigate }: TermsProps) {
  // The starting values come from a function, so they can be built when the form needs them. The
  // forget function goes to useServerDraft, which looks after the stored copy.
  const [entries, change, forget] = useFormDraft('terms', () =>
    createEntries(offer, listings, initialItemId),
  );
  // The discount type is renamed because the name "type" already stands for the text styles from
  // the theme.
  const { itemId, type: discountType, discount } = entries;
  // The discount is tested as text, since draftOf turns an empty field into 0 and the number alone
  // would not show that nothing was typed. Id 0 means that there is no listing to quote for.
  const { quote, problem } = useQuote(draftOf(entries), itemId > 0 && discount !== '');
  const saving = useServerDraft(offer, {
    kind: 'offer',
    content: draftOf(entries),
    forget,
    // The listing may have gone off sale since the offer was stored. It is then not in the list,
    // and the name is empty.
    nameOf: (content) => listings.find(({ id }) => id === content.itemId)?.name ?? '',
    // The API takes the id before the content, the reverse of this callback. Only the offer inside
    // the reply is passed on.
    save: async (content, id) => (await workspaceApi.saveOffer(id, content)).offer,
    listDrafts: async () => (await workspaceApi.offers('draft')).offers,
    // Tells whether a stored draft holds what is in the form, by listing, kind and size of
    // discount, and number of redemptions. The start and end are not compared, so drafts that
    // differ only in their dates count as equal.
    hasContent: (draft, content) =>
      draft.item.id === content.itemId &&
      draft.discountType === content.discountType &&
      draft.discountValue === content.discountValue &&
      draft.maxRedemptions === content.maxRedemptions,
    openDraft: ({ id }) => onNavigate('merchant-offer-new', { offerId: id }),
  });
  // Uses the id of the offer that was just saved, because the offer prop is undefined while the
  // offer is new.
  const openReview = ({ id }: MerchantOffer) =>
    onNavigate('merchant-offer-review', { offerId: id });
  const openOffers = () => {
    bvAlert('Draft saved', 'Your offer is saved. It is not visible to customers.');
    onNavigate('merchant-offers');
  };
  // Saving a draft only needs a quote and no save under way, so the dates and the limit may still
  // be empty. Going on to the review also needs isComplete: at least 1 redemption, a valid end day
  // and, for a later start, a valid start.
  const isReady = quote !== undefined && !saving.busy;
  // Undefined if the chosen id is not among the listings on sale. SelectedListing then draws
  // nothing, and the price texts do without the listing.
  const listing = listings.find(({ id }) => id === itemId);

  // The price box is one accessible element, so a screen reader reads its label and amount
  // together. The line under it shows either the problem with the quote or the general hint in the
  // same live region, so a change between them can be announced.
  return (
    <>
      <Card>
        <Heading>Choose listing</Heading>
        <Text style={styles.sub}>Select the product you want to create an offer for.</Text>
        <Select
          label="Listing"
          required
          value={itemId}
          options={listings.map(({ id, name, price }) => ({
            value: id,
            label: `${name} · ${shillings(price)}`,
          }))}
          onChange={(id) => change({ itemId: id })}
        />
        <SelectedListing listing={listing} />
      </Card>

      <Card>
        <Heading>Set the saving</Heading>
        <Text style={type.small}>Choose how much customers will save.</Text>
        <Segments
          label="Type of saving"
          value={discountType}
          options={DISCOUNT_TYPES}
          onChange={(key) => change({ type: key })}
        />
        <Row style={styles.pair}>
          <Field
            label={discountType === 'kes' ? 'Discount amount (KSh)' : 'Discount (%)'}
            aria-label={discountType === 'kes' ? 'Discount in shillings' : 'Discount in percent'}
            keyboardType="number-pad"
            value={discount}
            onChangeText={(typed) => change({ discount: toAmountText(typed) })}
            style={styles.half}
          />
          <View accessible style={styles.pays}>
            <Text style={styles.paysLabel}>Customer pays</Text>
            <FitText size={18} style={styles.paysValue}>
              {quote ? paysText(quote, listing) : '—'}
            </FitText>
          </View>
        </Row>
        {quote && (
          <Row style={styles.sum}>
            <Icon name="calculator-outline" size={16} color={c.greenDark} />
            <Text style={styles.sumText}>
              {`${shillings(quote.price)} − ${shillings(quote.discount)} = ${shillings(quote.customerPrice)}`}
            </Text>
          </Row>
        )}
        <LiveRegionText style={[type.small, problem !== undefined && styles.problem]}>
          {problem ?? 'Discount must be lower than the product price.'}
        </LiveRegionText>
      </Card>

      <Unlock quote={quote} listing={listing} balanceDiamonds={balanceDiamonds} />
      <Limits entries={entries} quote={quote} onChange={change} />

      <Row style={styles.buttons}>
        <Button
          title="Save draft"
          variant="secondary"
          disabled={!isReady}
          onPress={() => saving.save(openOffers)}
          style={styles.half}
        />
        <Button
          title={saving.busy ? 'Saving…' : 'Review offer'}
          disabled={!isReady || !isComplete(entries)}
          onPress={() => saving.save(openReview)}
          style={styles.half}
        />
      </Row>
    </>
  );
}

/**
 * Empty parts are dropped before joining, so a listing without a category shows just its price,
 * with no stray dot in front.
 */
function SelectedListing({ listing }: { listing?: Listing }) {
  if (!listing) return null;
  return (
    <Row style={styles.listing}>
      <ListingPhoto uri={listing.photoUrl} size={52} />
      <View style={styles.words}>
        <Text numberOfLines={2} style={styles.name}>
          {listing.name}
        </Text>
        <Text style={type.small}>
          {[listing.category, shillings(listing.price)].filter(Boolean).join(' · ')}
        </Text>
      </View>
    </Row>
  );
}

interface UnlockProps extends Pick<TermsProps, 'balanceDiamonds'> {
  quote?: OfferQuote;
  listing?: Listing;
}

/** Says how many diamonds the offer costs members and the shop. */
function Unlock({ quote, listing, balanceDiamonds }: UnlockProps) {
  // Stands in until there is a quote, so that the notice still reads as a sentence: "Each
  // redemption uses that many of your offer balance".
  const diamondText = quote ? `${quote.diamonds}` : 'that many';
  return (
    <Card>
      <Heading>Diamond unlock</Heading>
      <Row style={styles.required}>
        <Text style={styles.grows}>Diamonds required</Text>
        <Gem size={18} />
        <Text style={type.h2}>{quote ? quote.diamonds : '—'}</Text>
      </Row>
      <Text style={type.small}>
        {quote
          ? `Customers use ${quote.diamonds} diamonds to unlock this saving, then pay ${paysText(quote, listing)}.`
          : 'Set by the saving: the more customers save, the more diamonds it takes.'}
      </Text>
      <PortalNotice
        icon="information-circle-outline"
        text={`Diamonds unlock the offer. They are not payment. Each redemption uses ${diamondText} of your offer balance (${formatWhole(balanceDiamonds)} now).`}
      />
    </Card>
  );
}

/**
 * The amount field and the price box both take a flex of 1 and so share the row equally. The text
 * of the sum may shrink, which lets long amounts wrap instead of running out of the row.
 */
const styles = StyleSheet.create({
  sub: { ...type.small, marginBottom: 10 },
  listing: { gap: 12 },
  words: { flex: 1, gap: 2 },
  name: { ...type.body, fontWeight: '700' },
  pair: { alignItems: 'stretch', gap: 10 },
  half: { flex: 1 },
  pays: {
    flex: 1,
    justifyContent: 'center',
    minHeight: 58,
    marginBottom: 8,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  paysLabel: { marginBottom: 2, fontSize: 12, color: c.textSoft },
  paysValue: { fontWeight: '800', color: c.greenDark },
  sum: { gap: 6, marginBottom: 6 },
  sumText: { flexShrink: 1, fontSize: 13, fontWeight: '700', color: c.greenDark },
  problem: { color: c.red },
  required: { gap: 8, marginVertical: 8 },
  grows: { ...type.body, flex: 1 },
  buttons: { alignItems: 'stretch', gap: 10, marginTop: 4 },
});
