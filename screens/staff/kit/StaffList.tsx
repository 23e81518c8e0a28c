import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Heading, Screen } from '@/member-frame/kit';
import { type ChipOption, Chips } from '@/member-frame/kit/Chips';
import { List } from '@/member-frame/kit/List';
import { SearchField } from '@/member-frame/kit/SearchField';
import type { EmptyStateProps } from '@/member-frame/kit/states';
import { type AsyncState, useDebounced } from '@/member-frame/kit/useAsync';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, space, type } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';

/** The search, filter and order of a list. */
interface Choices<Status extends string, Sort extends string> {
  searchText: string;
  /** The search text, once typing has paused. Undefined if it is blank. */
  query: string | undefined;
  status: Status;
  sort: Sort;
  choose: (changes: { searchText?: string; status?: Status; sort?: Sort }) => void;
}

export function useChoices<Status extends string, Sort extends string>(
  status: Status,
  sort: Sort,
  pauseMs?: number,
): Choices<Status, Sort> {
  const [choices, setChoices] = useState({ searchText: '', status, sort });
  const query = useDebounced(choices.searchText.trim(), pauseMs) || undefined;
  return {
    ...choices,
    query,
    choose: (changes) => setChoices((previous) => ({ ...previous, ...changes })),
  };
}

interface Page {
  /** How many rows each filter has, if the server counts them. */
  counts?: Readonly<Record<string, number | undefined>>;
  total: number;
}

interface StaffListProps<T extends { id: number }, P extends Page, Status extends string, S> {
  load: AsyncState<P>;
  rowsOf: (page: P) => readonly T[];
  choices: S;
  /** For a list that was opened from another page. The console's own tabs have no Back button. */
  onBack?: () => void;
  /** Shown above the search. */
  head: (counts: NonNullable<Page['counts']>) => ReactNode;
  placeholder: string;
  /** What a screen reader says instead of the placeholder. */
  searchLabel?: string;
  filters: readonly ChipOption<Status>[];
  /** Shown between the filters and the rows. */
  figures?: (page: P) => ReactNode;
  /** Returns the heading of the rows. `total` is undefined until the first load. */
  heading: (total: number | undefined) => string;
  /** The sort orders. Each press selects the next one. */
  sorts?: readonly (ChipOption & { spokenLabel?: string })[];
  empty: EmptyStateProps;
  footer?: ReactNode;
  children: (row: T) => ReactNode;
}

/** A page with a long list that staff can search. Its figures stay while other rows load. */
export function StaffList<
  T extends { id: number },
  P extends Page,
  Status extends string,
  Sort extends string,
>(props: StaffListProps<T, P, Status, Choices<Status, Sort>>) {
  const { load, rowsOf, choices, filters, sorts = [], children } = props;
  const { searchText, status, sort, choose } = choices;
  const latestPage = useLastDefined(load.data);
  const counts = latestPage?.counts ?? {};
  const rows = load.data && rowsOf(load.data);
  const index = sorts.findIndex(({ key }) => key === sort);
  const nextSort = sorts[(index + 1) % sorts.length]?.key as Sort;
  return (
    <Screen scroll={false} onBack={props.onBack}>
      <List
        load={load}
        rows={rows}
        keyOf={({ id }) => id}
        empty={props.empty}
        footer={
          <>
            {load.data && rows && rows.length < load.data.total && (
              <Text style={styles.rest}>
                {`The first ${formatCount(rows.length)} of ${formatCount(load.data.total)}. Search to find the others.`}
              </Text>
            )}
            {props.footer}
          </>
        }
        header={
          <>
            {props.head(counts)}
            <View style={styles.search}>
              <SearchField
                value={searchText}
                onChange={(text) => choose({ searchText: text })}
                placeholder={props.placeholder}
                label={props.searchLabel}
              />
            </View>
            <Chips
              value={status}
              options={filters.map((filter) => ({ ...filter, count: counts[filter.key] }))}
              onChange={(key) => choose({ status: key })}
            />
            {latestPage && props.figures?.(latestPage)}
            <View style={styles.line}>
              <Heading style={styles.heading}>{props.heading(latestPage?.total)}</Heading>
              {sorts.length > 0 && (
                <SortButton
                  label={sorts[index]?.label ?? ''}
                  spokenLabel={sorts[index]?.spokenLabel}
                  onPress={() => choose({ sort: nextSort })}
                />
              )}
            </View>
          </>
        }
      >
        {children}
      </List>
    </Screen>
  );
}

interface SortButtonProps {
  label: string;
  /** What a screen reader says instead of "by" and the label. */
  spokenLabel?: string;
  onPress: () => void;
}

function SortButton({ label, spokenLabel = `by ${label}`, onPress }: SortButtonProps) {
  return (
    <Touch
      role="button"
      aria-label={`Sorted ${spokenLabel}. Change`}
      hitSlop={4}
      onPress={onPress}
      style={styles.sort}
    >
      <Text style={styles.sortLabel}>{label}</Text>
      <Icon name="swap-vertical" size={16} color={c.greenDark} />
    </Touch>
  );
}

const styles = StyleSheet.create({
  search: { marginBottom: space.md },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.sm,
    marginBottom: space.sm,
  },
  heading: { ...type.h3, flexShrink: 1 },
  sort: { flexDirection: 'row', alignItems: 'center', gap: 4, minHeight: 40 },
  sortLabel: { fontSize: 14, fontWeight: '700', color: c.greenDark },
  rest: { ...type.small, marginVertical: space.md, textAlign: 'center' },
});
