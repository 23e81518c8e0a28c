/*
 * Shows a short section with a merchant's listings, taken from the merchant record and not loaded
 * separately. The state of the merchant decides the title, and together with `goesLive` it decides
 * which drafts are marked as ready to publish. An empty section says so and offers to add a
 * listing if the merchant takes them.
 */
import { Text } from 'react-native';
import { Button, Card, Section, SeeAll } from '@/member-frame/kit';
import { stockText } from '@/member-frame/kit/portal';
import { type AdminMerchantRecord, type ListingRow, takesListings } from '@/screens/staff/calls';
import { type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { ListingLine } from './ListingLine';

/**
 * Limits the rows but not the number in the title. With 6 listings the title says 6, four are
 * shown, and the other two are reached through the link to the full list.
 */
const VISIBLE_COUNT = 4;

interface ListingsProps {
  merchant: AdminMerchantRecord;
  onNavigate: Navigate;
}

/** The first listings of the merchant. */
export function Listings({ merchant, onNavigate }: ListingsProps) {
  const { id: merchantId, name: merchantName, state, listings } = merchant;
  // While the merchant waits for review, a draft whose offer has `autoPublish` gets the label
  // “Ready to publish”. Other listings keep the name of their status.
  const isPending = state === 'pending_review';
  const stockOf = ({ stockState, stockQty, unit }: ListingRow) =>
    stockText(stockState, stockQty, unit);
  return (
    <Section
      title={`${isPending ? 'Draft listings' : 'Listings'} (${listings.length})`}
      action={
        listings.length > 0 && (
          <SeeAll
            listName="listings"
            onPress={() => onNavigate('admin-listings', { merchantId, merchantName })}
          />
        )
      }
    >
      {listings.length === 0 && (
        <Card>
          <Text style={type.body}>No listings yet.</Text>
        </Card>
      )}
      {listings.length === 0 && takesListings(merchant) && (
        <Button
          title="Add first listing"
          icon="add"
          variant="secondary"
          onPress={() => onNavigate('admin-listing-new', { merchantId, merchantName })}
        />
      )}
      {listings.slice(0, VISIBLE_COUNT).map((listing) => (
        <ListingLine
          key={listing.id}
          listing={listing}
          detail={stockOf(listing)}
          label={isPending && goesLive(listing) ? 'Ready to publish' : undefined}
          onPress={() => onNavigate('admin-listing', { itemId: listing.id })}
        />
      ))}
    </Section>
  );
}

/** Whether the listing is published when its shop is approved. */
const goesLive = ({ status, offer }: ListingRow) =>
  status === 'draft' && offer?.autoPublish === true;
