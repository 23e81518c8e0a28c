/*
 * Lists merchants with a search, a status filter and a sort order. `useChoices` holds these three,
 * the loader sends them to the API, and `StaffList` receives the same object, so the controls and
 * the request stay in step. The figures above the list show counts and also work as shortcuts: a
 * tap sets the status filter. Each merchant is drawn by `MerchantRow`, which handles its own
 * navigation.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '@/member-frame/kit';
import { AdminHead, PortalNotice, StatCard } from '@/member-frame/kit/portal';
import { useCached } from '@/member-frame/kit/useCached';
import { adminApi } from '@/screens/staff/calls';
import { StaffList, useChoices } from '@/screens/staff/kit/StaffList';
import { space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { MerchantRow } from './MerchantRow';

/**
 * The keys are used three times: as the status sent to the API, as the values accepted in
 * `params.status`, and as the source of the `Status` type. Renaming one changes all three.
 */
const FILTERS = [
  { key: 'all', label: 'All' },
  { key: 'active', label: 'Active' },
  { key: 'pending', label: 'Pending' },
  { key: 'draft', label: 'Draft' },
  { key: 'paused', label: 'Paused' },
] as const;

/**
 * The keys are sent to the API as `sort`, and `newest` is the one the page starts with.
 */
const SORTS = [
  { key: 'newest', label: 'Newest' },
  { key: 'oldest', label: 'Oldest' },
  { key: 'name', label: 'Name' },
  { key: 'listings', label: 'Most listings' },
] as const;

/**
 * Each `status` has to be a key of `FILTERS`, because a tap passes it to `choose`. It also looks
 * up the number in `counts`, where a missing count shows as a dash.
 */
const FIGURES = [
  { status: 'all', label: 'Total', icon: 'storefront-outline', tone: 'plain' },
  { status: 'active', label: 'Active', icon: 'checkmark-circle-outline', tone: 'green' },
  { status: 'pending', label: 'Pending', icon: 'time-outline', tone: 'amber' },
] as const;

/**
 * Derived from the lists, so a new filter or sort order extends its type without a second edit.
 */
type Status = (typeof FILTERS)[number]['key'];
type Sort = (typeof SORTS)[number]['key'];

type Props = Pick<ScreenProps, 'params' | 'onNavigate'>;

export default function AdminMerchants({ params, onNavigate }: Props) {
  // Looking the param up in `FILTERS` both checks and types it. For example, `draft` opens the
  // drafts, while an unknown or missing status opens `all`.
  const initialStatus = FILTERS.find(({ key }) => key === params.status)?.key ?? 'all';
  const choices = useChoices<Status, Sort>(initialStatus, 'newest');
  const { query, status, sort, choose } = choices;
  // The three values that go into the request are also its dependencies. A further choice must be
  // added in both places, or changing it would not load a new list.
  const load = useCached('merchants', () => adminApi.merchants({ q: query, status, sort }), [
    query,
    status,
    sort,
  ]);
  // Becomes the start of the list's heading, as in “Paused merchants”.
  const filterLabel = FILTERS.find(({ key }) => key === status)?.label;
  return (
    <StaffList
      load={load}
      rowsOf={({ merchants }) => merchants}
      choices={choices}
      head={(counts) => (
        <>
          <AdminHead
            title="Merchants"
            sub="Manage merchant profiles and listings."
            action={
              <Button
                title="Add merchant"
                icon="add"
                onPress={() => onNavigate('admin-merchant-new')}
              />
            }
          />
          <View style={styles.figures}>
            {FIGURES.map(({ status: key, label, icon, tone }) => (
              <View key={key} style={styles.figure}>
                <StatCard
                  icon={icon}
                  value={counts[key] ?? '–'}
                  label={label}
                  tone={tone}
                  onPress={() => choose({ status: key })}
                />
              </View>
            ))}
          </View>
        </>
      )}
      placeholder="Search merchants"
      filters={FILTERS}
      heading={() => `${filterLabel} merchants`}
      sorts={SORTS}
      empty={{
        icon: 'storefront-outline',
        title: query ? `Nothing matches “${query}”.` : 'No merchants with this status.',
      }}
      footer={<PortalNotice tone="green" text="Merchant changes are logged for review." />}
    >
      {(merchant) => <MerchantRow merchant={merchant} onNavigate={onNavigate} />}
    </StaffList>
  );
}

/**
 * The basis of 100 decides when the figures wrap: three of them need 300 plus two gaps. `flexGrow`
 * then shares out what is left of a line.
 */
const styles = StyleSheet.create({
  // With large text or on a narrow phone, the figures take two lines.
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm, marginBottom: space.md },
  figure: { flexDirection: 'row', flexGrow: 1, flexBasis: 100 },
});
