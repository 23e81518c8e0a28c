/*
 * Shows the member's redemptions in a list that can be narrowed by state, with a summary above it
 * and a way to report each entry. One load of redemptions feeds everything: it is split into
 * groups by state, the chosen filter picks the group that the list shows, and the chips take their
 * counts from the same groups. The summary has its own request for totals and falls back to sums
 * over the confirmed group, so the list never waits for it.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { diamondRepository, type Redemption } from '@/member-frame/data/diamonds';
import { Button, Card, type EmptyStateProps, Screen } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { List } from '@/member-frame/kit/List';
import { Notice } from '@/member-frame/kit/Notice';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { type } from '@/theme/tokens';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { askToReport, type ReportTexts } from './askToReport';
import { RedemptionCard } from './history/RedemptionCard';
import { Summary } from './history/Summary';

type HistoryProps = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * The values are also the keys of `groups` and of the chips, so a new filter needs an entry in all
 * three places.
 */
type Filter = 'all' | 'confirmed' | 'reversed';

/** Lists the discounts that the member has paid for with diamonds. */
export default function V1History({ onNavigate: go, onBack }: HistoryProps) {
  const [filter, setFilter] = useState<Filter>('all');
  const redemptions = useCached('redemptions', diamondRepository.redemptions, []);
  // Loaded apart from the rows: if this request is slow or fails, the list still works and the
  // summary uses local sums.
  const totals = useAsync(diamondRepository.redemptionTotals, []);

  const rows = redemptions.data ?? [];
  // Filtering happens on the phone, so a change of filter needs no request. A redemption in some
  // other state appears under `all` only, so the two smaller counts need not add up to the first.
  const groups: Record<Filter, Redemption[]> = {
    all: rows,
    confirmed: rows.filter(({ state }) => state === 'confirmed'),
    reversed: rows.filter(({ state }) => state === 'reversed'),
  };
  const option = (key: Filter, label: string) => ({ key, label, count: groups[key].length });
  // Looks at all rows and not at the filtered ones. If 3 are confirmed and none is reversed, the
  // "Reversed" filter shows an empty list, but the chips must stay so that the member can switch
  // back. It also tells the two empty states apart: an empty filter gets a short card, an empty
  // history gets the hint to find a merchant.
  const hasRows = !redemptions.loading && !redemptions.error && rows.length > 0;
  return (
    <Screen
      title="My redemptions"
      sub="Track your savings and redemption history."
      onBack={onBack}
      scroll={false}
    >
      <List
        load={redemptions}
        rows={groups[filter]}
        keyOf={({ id }) => id}
        header={
          hasRows && (
            <>
              <Summary totals={totals.data ?? totalsOf(groups.confirmed)} />
              <Chips
                value={filter}
                options={[
                  option('all', 'All'),
                  option('confirmed', 'Confirmed'),
                  option('reversed', 'Reversed'),
                ]}
                onChange={setFilter}
              />
            </>
          )
        }
        empty={
          hasRows ? (
            <Card>
              <Text style={type.body}>
                {filter === 'reversed'
                  ? 'Nothing has been reversed. That is the good outcome.'
                  : 'Nothing here yet.'}
              </Text>
            </Card>
          ) : (
            emptyStateFor(go)
          )
        }
        footer={
          hasRows && (
            <Notice
              icon="shield-checkmark-outline"
              title="Need help with a redemption?"
              text="If a merchant did not honour your discount, report it from the redemption itself and an admin will review it."
            />
          )
        }
      >
        {(redemption) => (
          <RedemptionCard
            redemption={redemption}
            onReport={() => askToReport(redemption.id, REPORT_TEXTS)}
          />
        )}
      </List>
    </Screen>
  );
}

/**
 * A function and not a constant, because the button needs the screen's `onNavigate`.
 */
const emptyStateFor = (go: Navigate): EmptyStateProps => ({
  icon: 'receipt-outline',
  title: 'No redemptions yet',
  hint: 'Find a merchant, scan their QR code, and use your diamonds for a discount.',
  action: <Button title="Find merchants" onPress={() => go('community-merchants')} />,
});

/** Used until the server's totals have loaded. Those also include older redemptions. */
function totalsOf(redemptions: Redemption[]) {
  // The caller passes confirmed redemptions only, since a reversed one saved nothing. The field
  // names must match those of the server's totals, because `Summary` gets either of the two. An
  // empty list gives three zeros.
  return {
    confirmedCount: redemptions.length,
    shillingsSaved: redemptions.reduce((sum, { shillingsSaved }) => sum + shillingsSaved, 0),
    diamondsSpent: redemptions.reduce((sum, { diamondsSpent }) => sum + diamondsSpent, 0),
  };
}

/**
 * Shared by all rows; only the redemption's id differs from one report to the next.
 */
const REPORT_TEXTS: ReportTexts = {
  title: 'Report this redemption',
  question:
    'What went wrong? An admin will review it and refund your diamonds if the merchant did not honour the discount.',
  notHonoured: 'Not honoured',
  success: [
    'Report submitted',
    'Thanks — an admin will review this. If the merchant did not honour your discount, your diamonds are refunded. This does not refund automatically.',
  ],
  failure: ['Could not submit report'],
};
