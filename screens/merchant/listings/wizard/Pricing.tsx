/*
 * Runs the pricing step from loaded listing to saved values. The entries live in a form draft, the
 * field groups change them piece by piece, and the checks are worked out again on each render.
 * Both buttons go through one save action, which merges the entries into the newest listing before
 * sending them. Its `onDone` then brings the form in line with what was saved and, if asked, moves
 * on to the review.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row } from '@/member-frame/kit';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { MAY_BE_SAVED, type RebaseStock } from '@/member-frame/kit/forms/useRebasedStock';
import { useRebasedValues } from '@/member-frame/kit/forms/useRebasedValues';
import { hasSameArgs } from '@/member-frame/kit/once';
import { MerchantHead } from '@/member-frame/kit/portal';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { type Listing, type WorkspaceMerchant, workspaceApi } from '@/screens/merchant/calls';
import { PartHeading, StepBar } from '@/screens/merchant/kit';
import { useStock } from '@/screens/merchant/listings/useStock';
import { c, radius, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { DraftLink } from './DraftLink';
import { FulfilmentFields } from './FulfilmentFields';
import { PriceFields } from './PriceFields';
import { checkEntries, type Entries, toEntries, valuesOf } from './prices';
import { StockFields } from './StockFields';

interface PricingProps {
  merchant: WorkspaceMerchant;
  listing: Listing;
  onNavigate: Navigate;
}

/** The second step: what it costs, how many there are, and how customers get it. */
export function Pricing({ merchant, listing, onNavigate }: PricingProps) {
  const { store } = merchant;
  // The form's first values and the rebasing both use this conversion, so they compare entries of
  // the same form.
  const entriesOf = (one: Listing) => toEntries(one, store);
  const [entries, change, forget, , accept] = useFormDraft('pricing', () => entriesOf(listing));
  // Stays undefined until the first save on this page. After that its status and entries take over
  // from those of the `listing` prop, which may be older.
  const [lastSave, setLastSave] = useState<{ status: string; entries: Entries }>();
  const rebase = useRebasedValues(listing, entriesOf, lastSave?.entries);
  // Entries hold text, so a count that comes from the stock hook is turned into a string first.
  const stock = useStock(listing, (left) => change({ left: String(left) }));
  const isProduct = listing.type === 'product';
  const checks = checkEntries(entries);
  // The save ignores its second argument. It is passed so that `onDone` gets it back and knows
  // which button started the save.
  const saving = useAction(
    async (newEntries: Entries, _afterSave: 'stay' | 'review') => {
      // Takes the newest listing as a parameter because it is called in two ways: directly for a
      // draft, without `rebaseStock`, and otherwise by `stock.save`.
      const save = async (latest: Listing, rebaseStock?: RebaseStock) => {
        // If the stock wasn't tracked, the number is a new one, not a change to the old one.
        const before = latest.trackStock ? undefined : Math.round(latest.stockQty);
        // Becomes undefined or false when there is nothing to rebase or stock isn't tracked, and
        // spreading either adds no fields.
        const newStock = rebaseStock &&
          newEntries.tracked && { left: `${rebaseStock(newEntries.left, before)}` };
        // The stock must be spread last, or the `left` from the general rebase would replace the
        // rebased count.
        const savedEntries = { ...rebase(latest, newEntries), ...newStock };
        // Needs `latest`, not the loaded listing: if the shop now has 12 and the entry also says
        // 12, `valuesOf` leaves the quantity out.
        const values = valuesOf(savedEntries, latest);
        const { status } = (await workspaceApi.saveListing(listing.id, values)).listing;
        return { status, entries: savedEntries };
      };
      // Nobody can have bought a draft, so its stock doesn't have to be counted again.
      if (listing.status === 'draft') return save(await workspaceApi.listing(listing.id));
      return stock.save(save);
    },
    {
      alert: 'Not saved',
      failure: 'Check what you entered and try again.',
      draft: { args: [entries], forget },
      once: {
        name: `prices of listing ${listing.id}`,
        describe: () => [`“${listing.name}”`, 'saved'],
        isHarmless: true,
      },
      onDone(save, [sentEntries, afterSave]) {
        setLastSave(save);
        // Gets both versions, since the saved entries can differ from the sent ones after
        // rebasing.
        accept(sentEntries, save.entries);
        // A number typed during the save counts from the one that was sent.
        if (entries.left === sentEntries.left) stock.countFrom(Number(save.entries.left));
        // Entries typed during the save aren't saved yet. In that case the page stays open, even
        // if the review was asked for.
        if (afterSave === 'review' && hasSameArgs(sentEntries, entries))
          onNavigate('merchant-listing-review', { itemId: listing.id });
      },
    },
  );

  // A service has no stock fields, and `toEntries` sets its `tracked` to false, so a missing
  // quantity can't hold it back. The main button needs complete entries, while the link below also
  // saves incomplete ones unless the listing is live.
  return (
    <>
      <StepBar step={2} label="Pricing" />
      <View style={styles.head}>
        <MerchantHead
          title="Pricing and availability"
          sub="Set the price, stock and how customers can receive this item."
        />
      </View>
      <View style={styles.summary}>
        <Icon name={isProduct ? 'cube-outline' : 'construct-outline'} size={24} color={c.green} />
        <View style={styles.words}>
          <Text numberOfLines={2} style={type.h3}>
            {listing.name}
          </Text>
          <Text style={type.small}>
            {`${isProduct ? 'Product' : 'Service'} · ${listing.category}`}
          </Text>
        </View>
        <Row style={styles.complete}>
          <Icon name="checkmark-circle" size={16} color={c.greenDark} />
          <Text style={styles.completeText}>Details complete</Text>
        </Row>
      </View>

      <PriceFields entries={entries} checks={checks} change={change} />
      {isProduct && <StockFields entries={entries} checks={checks} change={change} />}
      {stock.mayBeSaved && <Text style={type.small}>{MAY_BE_SAVED}</Text>}
      <FulfilmentFields
        store={store}
        entries={entries}
        change={change}
        onDelivery={
          merchant.role === 'owner' ? () => onNavigate('merchant-store-delivery') : undefined
        }
      />

      <PartHeading text="Availability" />
      <Card>
        <Row style={styles.always}>
          <Icon name="radio-button-on" size={20} color={c.green} />
          <Text style={type.h3}>Always available</Text>
        </Row>
        <Text style={type.small}>You can pause this listing anytime.</Text>
      </Card>

      <Button
        title={saving.busy ? 'Saving…' : 'Continue to review'}
        disabled={!checks.isReady || saving.busy}
        onPress={() => void saving.run(entries, 'review')}
      />
      <DraftLink
        status={lastSave?.status ?? listing.status}
        isReady={checks.isReady}
        busy={saving.busy}
        isSaved={lastSave !== undefined}
        onPress={() => void saving.run(entries, 'stay')}
      />
    </>
  );
}

const styles = StyleSheet.create({
  head: { marginTop: 14 },
  summary: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 10,
    marginBottom: 14,
    padding: 12,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  words: { flexGrow: 1, flexBasis: 140 },
  complete: { gap: 4 },
  completeText: { fontSize: 13, fontWeight: '700', color: c.greenDark },
  always: { gap: 8, marginBottom: 4 },
});
