/*
 * Lists a shop's listings with search, status filters, counts and a select mode for pausing or
 * resuming several at once. The search text and the filter are the inputs of the load; its answer
 * supplies both the rows and the counts. The selection works on the loaded rows and gets the
 * load's refresh, as does each row's menu, so changes made from the list can bring in fresh data.
 * Viewers without a merchant account, new shops and searches without a match each get their own
 * empty view.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row, Screen, SearchField } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { List } from '@/member-frame/kit/List';
import { MerchantHead } from '@/member-frame/kit/portal';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { Icon, type IconName } from '@/platform/Icon';
import { type ListingFilter, workspaceApi } from '@/screens/merchant/calls';
import { useSearch, withCounts } from '@/screens/merchant/filters';
import { NOT_MERCHANT, NotMerchant, orNotMerchant } from '@/screens/merchant/gate';
import { c, radius, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { FirstListing } from './FirstListing';
import { ListingRow } from './ListingRow';
import { useSelection } from './useSelection';

/**
 * The keys are the filter values sent with the request; the labels are only what the merchant
 * reads, so 'active' shows as "Published". The `as const` keeps the keys as exact literals, which
 * lets a chosen key be used as a ListingFilter.
 */
const FILTERS = [
  { key: 'all', label: 'All' },
  { key: 'active', label: 'Published' },
  { key: 'draft', label: 'Drafts' },
  { key: 'paused', label: 'Paused' },
  { key: 'attention', label: 'Needs attention' },
  { key: 'archived', label: 'Archived' },
] as const;

/** All listings of a shop, including drafts and archived ones. */
export default function MerchantListings({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  const { query, field } = useSearch();
  const [filter, setFilter] = useState<ListingFilter>('all');
  // Both query and filter are dependencies, so a change to either asks for a new list. The request
  // uses the same two values; one missing from the array would leave the old rows on screen.
  const load = useCached(
    'merchant-listings',
    () => orNotMerchant(workspaceApi.listings(query, filter)),
    [query, filter],
  );
  // The marker for a non-merchant is not a list, so it is taken out here. The code below can then
  // read data freely, and the empty view checks load.data itself for the marker.
  const data = load.data === NOT_MERCHANT ? undefined : load.data;
  const listings = data?.listings ?? [];
  // Keeps the last counts while the list of another filter loads.
  const latestCounts = useLastDefined(data?.counts);
  // Before the first answer there are no counts. The empty object lets the reads below fall back
  // to 0, while latestCounts stays undefined and so keeps the chips and figures hidden.
  const counts = latestCounts ?? {};
  const { all = 0, active = 0, draft = 0, attention = 0, archived = 0 } = counts;
  // A shop is new only if nothing exists under any filter. With all at 0 but archived at 2, or
  // with a search running, the empty view must say that nothing was found and not invite a first
  // listing.
  const isNewShop = all === 0 && archived === 0 && !query;
  // Its ids are undefined outside select mode and a list within it, possibly empty. The rows
  // depend on that: `ids?.includes` gives undefined in the first case and false for an unticked
  // row in the second. An empty list is still truthy, so the first press in select mode toggles
  // the row and does not open it.
  const selection = useSelection(listings, load.refresh);

  // The chips and figures stay during a change of filter because they use the last known counts.
  // The number of listings and the select link wait until loading ends, so that they describe the
  // rows of the current filter. The bulk buttons take the footer only once something is selected.
  return (
    <Screen scroll={false} footer={selection.count > 0 && <BulkButtons selection={selection} />}>
      <List
        load={load}
        rows={listings}
        keyOf={({ id }) => id}
        header={
          <>
            <MerchantHead
              title="Listings"
              sub="Manage what customers can discover."
              action={
                <Button
                  title="Add listing"
                  icon="add"
                  onPress={() => onNavigate('merchant-listing-new')}
                />
              }
            />
            <View style={styles.search}>
              <SearchField {...field} placeholder="Search listings" />
            </View>
            {latestCounts && load.data !== NOT_MERCHANT && !load.error && (
              <>
                <Chips
                  value={filter}
                  options={withCounts(FILTERS, 'archived', (key) => counts[key])}
                  onChange={(key) => {
                    // The selection is cleared along with the change, since rows picked under the
                    // old filter may be absent from the new list and would be paused or resumed
                    // unseen.
                    setFilter(key);
                    selection.clear();
                  }}
                />
                <Figures active={active} draft={draft} attention={attention} />
              </>
            )}
            {data && !load.loading && !load.error && !isNewShop && (
              <View style={styles.line}>
                <Text style={type.small}>{pluralize(listings.length, 'listing')}</Text>
                {listings.length > 0 && (
                  <TextLink
                    title={selection.ids ? 'Done' : 'Select'}
                    onPress={selection.toggleMode}
                  />
                )}
              </View>
            )}
          </>
        }
        empty={
          load.data === NOT_MERCHANT ? (
            <NotMerchant onNavigate={onNavigate} />
          ) : isNewShop ? (
            <FirstListing onNavigate={onNavigate} />
          ) : (
            <Card>
              <Text style={type.body}>
                {query ? `Nothing matches “${query}”.` : 'No listings here.'}
              </Text>
            </Card>
          )
        }
      >
        {(listing) => (
          <ListingRow
            listing={listing}
            selected={selection.ids?.includes(listing.id)}
            onPress={() =>
              selection.ids
                ? selection.toggle(listing.id)
                : onNavigate('merchant-listing', { itemId: listing.id })
            }
            onNavigate={onNavigate}
            onChanged={load.refresh}
          />
        )}
      </List>
    </Screen>
  );
}

/** The buttons for all selected listings. */
function BulkButtons({ selection }: { selection: ReturnType<typeof useSelection> }) {
  // Both buttons are off while a bulk action runs, so a second one cannot start over it. Beyond
  // that, each asks the selection whether its own action is possible, so one can be enabled while
  // the other is not.
  return (
    <View style={styles.footer}>
      <Text style={styles.count}>{`${selection.count} selected`}</Text>
      <Row style={styles.turns}>
        <Button
          title="Pause"
          variant="secondary"
          disabled={selection.busy || !selection.can('pause')}
          onPress={selection.pause}
        />
        <Button
          title="Resume"
          disabled={selection.busy || !selection.can('resume')}
          onPress={selection.resume}
        />
      </Row>
    </View>
  );
}

/**
 * Shows the shop's totals, not the number of rows on screen. Missing counts have already become 0
 * by the time they get here, and the attention figure turns red from 1 upwards.
 */
function Figures({ active, draft, attention }: Record<'active' | 'draft' | 'attention', number>) {
  return (
    <View style={styles.summary}>
      <Figure icon="cube-outline" label="Published" count={active} />
      <Figure icon="document-outline" label="Drafts" count={draft} />
      <Figure
        icon="alert-circle-outline"
        label="Attention"
        count={attention}
        danger={attention > 0}
      />
    </View>
  );
}

interface FigureProps {
  icon: IconName;
  label: string;
  count: number;
  danger?: boolean;
}

/**
 * The wrapper is one accessible element with its own label, so a screen reader says "Drafts: 3"
 * and does not read the number and the word as separate items.
 */
function Figure({ icon, label, count, danger }: FigureProps) {
  return (
    <View accessible aria-label={`${label}: ${count}`} style={styles.figure}>
      <Icon name={icon} size={20} color={danger ? c.red : c.green} />
      <Text style={type.h2}>{count}</Text>
      <Text numberOfLines={1} style={styles.name}>
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  search: { marginBottom: 12 },
  summary: { flexDirection: 'row', gap: 8, marginBottom: 12 },
  figure: {
    flex: 1,
    alignItems: 'center',
    gap: 2,
    paddingHorizontal: 4,
    paddingVertical: 10,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  name: { fontSize: 12, color: c.muted },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 44,
    marginTop: -8,
  },
  footer: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  turns: { gap: 10 },
  count: { ...type.body, flexGrow: 1, fontWeight: '700' },
});
