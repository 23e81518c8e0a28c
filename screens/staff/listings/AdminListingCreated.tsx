/*
 * Confirms that a listing was created: it loads the record by the id in `params` and shows a
 * summary, the steps until it is live, and where to go next. The status pill, the notice and the
 * timeline are all worked out from the loaded record, so pulling to refresh also brings them up to
 * date if the listing has been approved or published since. Its buttons lead on to a new listing,
 * this listing or the list.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { listingLook } from '@/member-frame/cards/shopStates';
import { Async, Button, Card, Screen } from '@/member-frame/kit';
import { AdminHead, PortalNotice, stockText } from '@/member-frame/kit/portal';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { Picture } from '@/platform/Picture';
import { type AdminListingRecord, adminApi } from '@/screens/staff/calls';
import { CopyId, Hero, Timeline } from '@/screens/staff/kit/result';
import { c, radius, space, type } from '@/theme/tokens';
import { kes } from '@/utils/currency';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'params' | 'onNavigate'>;

export default function AdminListingCreated({ params, onNavigate }: Props) {
  // Only the id arrives through `params`; the rest is loaded, so the page can also be opened
  // without the form's data.
  const load = useAsync(() => adminApi.listing(number(params.itemId)), [params.itemId]);
  return (
    <Screen refresh={pullToRefresh(load)}>
      <AdminHead />
      <Async load={load}>
        {(listing) => (
          <>
            <Hero
              icon="document-text-outline"
              title="Listing created"
              status={<StatusPill {...listingLook(listing.status)} />}
            />
            <Summary listing={listing} />
            <Timeline steps={stepsOf(listing)} />
            {listing.status === 'draft' && (
              <PortalNotice tone="green" text="You can edit it until it goes live." />
            )}
            <View style={styles.buttons}>
              <Button
                title="Add another listing"
                icon="add"
                onPress={() => {
                  // Hands on the merchant, so the next listing is for the same one and its name
                  // can be shown before anything is loaded.
                  const { merchantId, merchantName } = listing;
                  onNavigate('admin-listing-new', { merchantId, merchantName });
                }}
              />
              <Button
                title="View listing"
                variant="secondary"
                onPress={() => onNavigate('admin-listing', { itemId: listing.id })}
              />
              <Button
                title="Back to listings"
                variant="secondary"
                onPress={() => onNavigate('admin-listings')}
              />
            </View>
          </>
        )}
      </Async>
    </Screen>
  );
}

/**
 * Shows the member price if the offer has one, otherwise the regular price. With a price of 100,
 * an `offerPrice` of 80, a discount of 20 and a cost of 5 diamonds, the large figure is 80,
 * followed by the old price of 100, “save KSh 20” and “5 diamonds”. Without an offer, only the
 * regular price is shown.
 */
function Summary({ listing }: { listing: AdminListingRecord }) {
  const { photoUrl, name, merchantName, unit, price, offer } = listing;
  // May be empty, as may `unit`. The `filter(Boolean)` below drops empty parts before joining, so
  // no separator is left without text beside it.
  const stock = stockText(listing.stockState, listing.stockQty, unit);
  return (
    <Card>
      <View style={styles.row}>
        {photoUrl && <Picture source={mediaSource(photoUrl)} style={styles.photo} />}
        <View style={styles.words}>
          <Text style={type.h3}>{name}</Text>
          <Text style={type.small}>{[merchantName, unit, stock].filter(Boolean).join(' · ')}</Text>
          <Text style={type.small}>
            <Text style={styles.price}>{kes(offer?.offerPrice ?? price)}</Text>
            {offer &&
              `  (was ${kes(price)}, save KSh ${offer.discountAmountKes}) · ${offer.diamondCost} diamonds`}
          </Text>
        </View>
      </View>
      <CopyId label="Listing ID" value={listing.code} />
    </Card>
  );
}

/**
 * Derives the timeline from two separate fields, so the steps needn't be done in order of time. A
 * draft of an approved merchant has the first two done and the last one open. A paused or archived
 * listing doesn't count as live either, since the last step asks for exactly “active”.
 */
function stepsOf({ merchantState, status }: AdminListingRecord) {
  // The explanation under the review step is given only while this is false. Any state other than
  // “approved” counts as not approved yet, including a rejected or suspended merchant.
  const isApproved = merchantState === 'approved';
  return [
    { title: 'Listing created', done: true },
    {
      title: 'Merchant review',
      done: isApproved,
      text: isApproved ? undefined : 'The merchant is not approved yet',
    },
    { title: 'Listing goes live', done: status === 'active' },
  ];
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  photo: { width: 72, height: 72, borderRadius: radius.sm },
  words: { flex: 1, gap: 3 },
  price: { fontSize: 16, fontWeight: '800', color: c.green },
  buttons: { gap: space.sm, marginTop: space.sm },
});
