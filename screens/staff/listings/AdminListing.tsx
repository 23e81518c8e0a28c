/*
 * Loads one listing by its id and shows its photos, state, prices, stock and merchant, with
 * buttons that change its state. The loaded record goes into a local copy, and both the page and
 * the actions read that copy. When an action returns a row, the row is merged into the copy and
 * the record is loaded again. Which buttons appear, and whether the main one can be pressed,
 * follows from the listing's status, its merchant's state and its offer.
 */
import { StyleSheet, Text, View } from 'react-native';
import { listingLook, merchantLook } from '@/member-frame/cards/shopStates';
import { Async, Button, Card, Screen } from '@/member-frame/kit';
import { ListRow, ValueRow } from '@/member-frame/kit/ListRow';
import { AdminHead, dayAndTime, PortalNotice } from '@/member-frame/kit/portal';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { type AdminListingRecord, adminApi } from '@/screens/staff/calls';
import { c, space, type } from '@/theme/tokens';
import { kes } from '@/utils/currency';
import { withoutGaps } from '@/utils/gaps';
import { number } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import type { ScreenProps } from '@/utils/routes';
import { PhotoStrip } from './PhotoStrip';
import { StockText } from './StockText';
import { useListingActions } from './useListingActions';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** One listing, with all that staff can do about it. */
export default function AdminListing({ params, onNavigate, onBack }: Props) {
  // The id is also the dependency, so going from one listing to another on this same page loads
  // the new one.
  const load = useAsync(() => adminApi.listing(number(params.itemId)), [params.itemId]);
  // The copy replaces `load.data` in the `Async` below, so a change made through `change` shows
  // without waiting for the next load.
  const [listing, change] = useLocalCopy(load.data);
  // `listing` is undefined until the first load is done. The buttons that call these actions are
  // drawn only when there is a listing.
  const { busy, askToChange, duplicate } = useListingActions(listing, {
    onChange: (row) => {
      // Merges instead of replacing: fields that `row` lacks, keep their earlier values. With no
      // record yet there is nothing to merge into, so `previous` is returned as it is.
      change((previous) => previous && { ...previous, ...row });
      // Fetches the full record after the merge, as `row` may not carry all that the page shows.
      load.refresh();
    },
    // Opens the copy on this same page, under its own id.
    onCopy: ({ id }) => onNavigate('admin-listing', { itemId: id }),
  });
  // An archived listing loses Edit and Archive, which leaves Restore and Duplicate. While nothing
  // is loaded this is false, but then no button is drawn either.
  const isArchived = listing?.status === 'archived';
  return (
    <Screen
      onBack={onBack}
      refresh={pullToRefresh(load)}
      footer={
        listing && (
          <View style={styles.buttons}>
            {!isArchived && (
              <Button
                title="Edit"
                icon="create-outline"
                variant="secondary"
                onPress={() => onNavigate('admin-listing-edit', { itemId: listing.id })}
                style={styles.button}
              />
            )}
            <StateButton listing={listing} busy={busy} askToChange={askToChange} />
          </View>
        )
      }
    >
      <Async load={{ ...load, data: listing }}>
        {(current) => (
          <>
            <Facts
              listing={current}
              onMerchant={() => onNavigate('admin-merchant', { merchantId: current.merchantId })}
            />
            <View style={[styles.buttons, styles.more]}>
              <Button
                title="Duplicate"
                icon="copy-outline"
                variant="secondary"
                disabled={busy}
                onPress={duplicate}
                style={styles.button}
              />
              {!isArchived && (
                <Button
                  title="Archive"
                  icon="archive-outline"
                  variant="secondary"
                  disabled={busy}
                  onPress={() => askToChange('archive')}
                  style={styles.button}
                />
              )}
            </View>
          </>
        )}
      </Async>
    </Screen>
  );
}

/**
 * Takes both types from the hook's return value, so a change to the hook's actions is checked here
 * too.
 */
interface StateButtonProps
  extends Pick<ReturnType<typeof useListingActions>, 'busy' | 'askToChange'> {
  listing: AdminListingRecord;
}

/** The next step for a listing in this state. */
function StateButton({
  listing: { status, merchantState, offer },
  busy,
  askToChange,
}: StateButtonProps) {
  // Each status leads to one action and its button title. `as const` keeps the action names as
  // literal types, which `askToChange` can check. A new status needs an entry here, or the
  // destructuring below fails.
  const actions = {
    draft: ['publish', 'Publish'],
    active: ['pause', 'Pause'],
    paused: ['resume', 'Resume'],
    archived: ['restore', 'Restore'],
  } as const;
  const [action, title] = actions[status];
  // Only a draft has to meet conditions: an approved merchant and an offer. A draft with an
  // approved merchant and `offer` null gives false, so Publish is disabled, and MissingNotice says
  // what is lacking. Active, paused and archived listings are ready whatever their merchant or
  // offer.
  const isReady = status !== 'draft' || (merchantState === 'approved' && offer !== null);
  return (
    <Button
      title={title}
      busy={busy}
      disabled={!isReady}
      onPress={() => askToChange(action)}
      style={styles.button}
    />
  );
}

/**
 * Wording for the merchant's state on this page. It overrides the label that `merchantLook` gives;
 * a state without an entry is shown as “Draft”.
 */
const MERCHANT_LABELS: Readonly<Record<string, string>> = {
  approved: 'Approved',
  pending_review: 'Pending review',
  suspended: 'Paused',
  rejected: 'Changes requested',
  left: 'Owner left',
};

interface FactsProps {
  listing: AdminListingRecord;
  onMerchant: () => void;
}

/**
 * Empty category, unit and description get no row, while stock has one in either case. Tracked
 * stock of 12 with the unit “kg” reads “12 kg”; with an empty unit, `trim` removes the space that
 * would be left at the end.
 */
function Facts({ listing, onMerchant }: FactsProps) {
  const { status, unit, category, description, merchantName } = listing;
  // The separator is part of this text, so an empty `updatedAt` leaves just the listing's code,
  // without a dot after it.
  const updateText = listing.updatedAt && ` · Updated ${dayAndTime(listing.updatedAt)}`;
  // One label for both the pill and the row's accessibility label, so that they can't differ. On
  // the pill it is set after the spread of `merchantLook`, which makes it win.
  const merchantLabel = lookUp(MERCHANT_LABELS, listing.merchantState) ?? 'Draft';
  return (
    <>
      <AdminHead title={listing.name} sub={`Listing #${listing.code}${updateText}`} />
      <PhotoStrip photos={[listing.photoUrl, ...listing.gallery]} />
      <View style={styles.state}>
        <StatusPill {...listingLook(status)} />
        <StockText listing={listing} />
      </View>
      {status === 'draft' && <MissingNotice listing={listing} />}
      <Prices listing={listing} />
      <Card>
        {category !== '' && <ValueRow label="Category" value={category} />}
        {unit !== '' && <ValueRow label="Unit" value={unit} />}
        <ValueRow
          label="Stock"
          value={listing.trackStock ? `${listing.stockQty} ${unit}`.trim() : 'Not tracked'}
        />
        {description !== '' && (
          <View style={styles.description}>
            <Text style={type.small}>Description</Text>
            <Text style={type.body}>{withoutGaps(description)}</Text>
          </View>
        )}
      </Card>
      <ListRow
        icon="storefront-outline"
        title="Sold by"
        text={merchantName}
        accessibilityLabel={`Sold by ${merchantName}, ${merchantLabel}`}
        right={<StatusPill {...merchantLook(listing.merchantState)} label={merchantLabel} />}
        onPress={onMerchant}
      />
    </>
  );
}

/**
 * Tells staff why a draft can't be published, using the same two conditions as StateButton; change
 * them together. The merchant comes first: if approval and offer are both missing, only the
 * approval is mentioned.
 */
function MissingNotice({ listing: { merchantState, offer } }: Pick<FactsProps, 'listing'>) {
  if (merchantState !== 'approved') {
    return <PortalNotice text="It can be published once the merchant is approved." />;
  }
  // Both conditions are met here, so there is nothing to tell.
  if (offer) return null;
  return (
    <PortalNotice text="Add a diamond offer before publishing: members find listings through their offers." />
  );
}

/**
 * The member price is left out if the offer has none, but the saving and the diamonds are still
 * listed. A paused offer shows “Paused” in place of its dates. Otherwise an empty start reads
 * “Now” and an empty end “no end date”, so an offer with neither reads “Now → no end date”.
 */
function Prices({ listing: { price, offer } }: Pick<FactsProps, 'listing'>) {
  return (
    <Card>
      <ValueRow label="Regular price" value={kes(price)} />
      {offer ? (
        <>
          {offer.offerPrice !== undefined && (
            <ValueRow label="Member price" value={kes(offer.offerPrice)} strong color={c.green} />
          )}
          <ValueRow label="Members save" value={kes(offer.discountAmountKes)} />
          <ValueRow label="Diamonds to unlock" value={offer.diamondCost} />
          <ValueRow
            label="Runs"
            value={
              offer.state === 'paused'
                ? 'Paused'
                : `${dayAndTime(offer.startsAt) || 'Now'} → ${dayAndTime(offer.endsAt) || 'no end date'}`
            }
          />
          <ValueRow label="Publish when approved" value={offer.autoPublish ? 'Yes' : 'No'} />
        </>
      ) : (
        <ValueRow label="Diamond offer" value="None" />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space.sm },
  more: { marginTop: space.lg },
  button: { flex: 1 },
  state: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space.sm,
    marginBottom: space.md,
  },
  description: { gap: 4, paddingVertical: 6 },
});
