/*
 * Lists listings with search, filter and sorting, either for all merchants or for the one in
 * `params`. The choices start from `params`, and each change of them leads to a new request
 * through `useCached`. Adding a listing needs a merchant: if `params` names one, the form opens
 * directly, otherwise MerchantPicker asks for it first.
 */
import { useState } from 'react';
import { Button } from '@/member-frame/kit';
import { AdminHead } from '@/member-frame/kit/portal';
import { useCached } from '@/member-frame/kit/useCached';
import { adminApi } from '@/screens/staff/calls';
import { StaffList, useChoices } from '@/screens/staff/kit/StaffList';
import { number, text } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { ListingCard } from './ListingCard';
import { MerchantPicker } from './MerchantPicker';

/**
 * The type `Status` is derived from these keys, and the chosen key is sent to the server as
 * `status`. A new row therefore widens the type and must be a value that the server knows.
 */
const FILTERS = [
  { key: 'all', label: 'All' },
  { key: 'active', label: 'Active' },
  { key: 'draft', label: 'Draft' },
  { key: 'paused', label: 'Paused' },
  { key: 'low_stock', label: 'Low stock' },
  { key: 'archived', label: 'Archived' },
] as const;

/**
 * The keys are sent as `sort` and make up the type `Sort` in the same way.
 */
const SORTS = [
  { key: 'newest', label: 'Newest' },
  { key: 'updated', label: 'Recently updated' },
  { key: 'name', label: 'Name' },
  { key: 'price', label: 'Price' },
] as const;

type Status = (typeof FILTERS)[number]['key'];
type Sort = (typeof SORTS)[number]['key'];

/**
 * Narrows an unknown route parameter to one of the keys. “draft” stays “draft”, while a missing or
 * unknown status gives `usual`, here “all”. Returning the key found, not `value`, gives the narrow
 * type without a cast.
 */
const keyIn = <Key extends string>(options: readonly { key: Key }[], value: unknown, usual: Key) =>
  options.find(({ key }) => key === value)?.key ?? usual;

type Props = Pick<ScreenProps, 'params' | 'onNavigate'>;

/** The listings of all merchants, or of the one in `params`. */
export default function AdminListings({ params, onNavigate }: Props) {
  // A missing or zero id becomes undefined, which stands for all merchants. It also decides on the
  // back button and on how `add` works.
  const merchantId = number(params.merchantId) || undefined;
  const merchantName = text(params.merchantName);
  const [isPicking, setPicking] = useState(false);
  const choices = useChoices<Status, Sort>(
    keyIn(FILTERS, params.status, 'all'),
    keyIn(SORTS, params.sort, 'newest'),
  );
  const { query, status, sort } = choices;
  // All four values used in the request are listed as dependencies; one left out would leave the
  // old rows on the page after it changes.
  const load = useCached(
    'listings',
    () => adminApi.listings({ q: query, status, sort, merchantId }),
    [query, status, sort, merchantId],
  );
  // Serves both the button in the head and the one in the empty list.
  const add = () =>
    merchantId ? onNavigate('admin-listing-new', { merchantId, merchantName }) : setPicking(true);
  // Looks only at the filter and the search. A search decides the empty text first: “soap” among
  // drafts reads “Nothing matches “soap””, not “No listings with this status”. The button to add a
  // listing appears only if neither is set.
  const isUnfiltered = status === 'all' && !query;
  return (
    <>
      <StaffList
        load={load}
        rowsOf={({ listings }) => listings}
        choices={choices}
        // As a tab of the console, it has no page to go back to.
        onBack={merchantId ? () => onNavigate('admin-merchants') : undefined}
        head={() => (
          <AdminHead
            title="Listings"
            sub={(merchantId && merchantName) || 'Manage products and services across merchants.'}
            action={<Button title="Add listing" icon="add" onPress={add} />}
          />
        )}
        placeholder="Search listings"
        filters={FILTERS}
        heading={(total) => (total === undefined ? '' : pluralize(total, 'listing'))}
        sorts={SORTS}
        empty={{
          icon: 'cube-outline',
          title: query
            ? `Nothing matches “${query}”`
            : isUnfiltered
              ? 'No listings yet'
              : 'No listings with this status',
          action: isUnfiltered && <Button title="Add listing" variant="secondary" onPress={add} />,
        }}
      >
        {(listing) => (
          <ListingCard
            listing={listing}
            onPress={() => onNavigate('admin-listing', { itemId: listing.id })}
          />
        )}
      </StaffList>
      <MerchantPicker
        open={isPicking}
        onClose={() => setPicking(false)}
        onPick={({ id, name }) => {
          // `isPicking` would otherwise stay true, and the picker open, for as long as this page
          // is mounted.
          setPicking(false);
          onNavigate('admin-listing-new', { merchantId: id, merchantName: name });
        }}
      />
    </>
  );
}
