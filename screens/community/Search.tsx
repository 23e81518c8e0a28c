/*
 * Searches for people as the member types and lists them in the chosen order. The text is trimmed
 * and must rest for 250 ms before it is sent, together with any filters from the params. The last
 * results then pass through sortPeople to the list, so a new order needs no new request. Follows
 * made here are remembered beside the results. The count above the list and the empty state both
 * tell searching, failure and no matches apart, in that order.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { findPeople } from '@/member-frame/data/people';
import { Button, LoadingState, Screen } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { useMetrics } from '@/member-frame/kit/metrics';
import { OptionRow } from '@/member-frame/kit/OptionRow';
import { SearchBar } from '@/member-frame/kit/SearchBar';
import { Strip } from '@/member-frame/kit/Strip';
import { TabChip } from '@/member-frame/kit/TabChip';
import { useDebounced } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { Icon } from '@/platform/Icon';
import { LiveRegionText } from '@/platform/LiveRegion';
import { c } from '@/theme/tokens';
import { record, text } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { PageHeading } from './parts/PageHeading';
import { ResultRow } from './search/ResultRow';
import { SORTS, type SortKey, sortPeople } from './search/sort';

/**
 * Each of these chips opens the same filters page as the Filters chip. None of them filters by
 * itself.
 */
const FACETS = ['Location', 'Age', 'Interests', 'Recently active'];

/** Searches for members while the member types. */
export default function CommunitySearch(
  props: Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>,
) {
  const { onNavigate: go, onBack, params } = props;
  // The params only supply the first text, and q wins over the interest. Once the page is open,
  // the text belongs to the member, and new params don't replace it.
  const [query, setQuery] = useState(text(params.q) || text(params.interest));
  const [sort, setSort] = useState<SortKey>('relevance');
  // The loaded people don't change after a follow, so the new ids are kept here. A row counts as
  // followed if either source says so.
  const [followedIds, setFollowedIds] = useState<ReadonlySet<number>>(new Set());
  // Trimmed before the wait, so that a space at the end doesn't cause another search.
  const settledQuery = useDebounced(query.trim(), 250);
  const search = useCached(
    'people',
    () => findPeople({ ...record(params.filters), q: settledQuery, limit: 40 }),
    [params.filters, settledQuery],
  );
  const results = useLastDefined(search.data);
  const people = sortPeople(results?.people ?? [], sort);
  // Makes a new Set each time, because React skips the update if it gets the same object back.
  // Starting from the previous one keeps follows that finish close together.
  const onFollowed = (id: number) => setFollowedIds((previous) => new Set(previous).add(id));
  // Also true during the wait: after "an" becomes "ana", the settled text is still "an", and the
  // results shown don't belong to the new text yet.
  const isSearching = search.loading || settledQuery !== query.trim();

  return (
    <Screen onBack={onBack} scroll={false}>
      <List
        rows={people}
        keyOf={({ id }) => id}
        header={
          <>
            <PageHeading
              title="Search"
              accent="People"
              isBelowBack
              description="Find people by name, interest, location or username."
            />
            <SearchBar
              value={query}
              onChangeText={setQuery}
              placeholder="Search people"
              clearable
            />
            <Facets onPress={() => go('community-filters')} />
            <SortBar
              countText={describeCount(isSearching, Boolean(search.error), results?.total ?? 0)}
              sort={sort}
              onSort={setSort}
            />
          </>
        }
        empty={
          isSearching ? (
            <LoadingState />
          ) : search.error ? (
            {
              icon: 'cloud-offline-outline',
              title: 'Could not search',
              hint: search.error,
              action: <Button title="Try again" onPress={search.reload} />,
            }
          ) : (
            {
              icon: 'search',
              title: settledQuery ? `No one matches “${settledQuery}”` : 'No one found',
              hint: 'Try a different name, interest or city.',
            }
          )
        }
      >
        {(person) => (
          <ResultRow
            person={person}
            isFollowing={person.isFollowing || followedIds.has(person.id)}
            go={go}
            onFollowed={onFollowed}
          />
        )}
      </List>
    </Screen>
  );
}

/**
 * Searching comes first, so that a retry replaces the message about the failure. The total may
 * exceed the rows: with 130 matches it says 130, although at most 40 people were requested.
 */
function describeCount(isSearching: boolean, hasFailed: boolean, total: number): string {
  if (isSearching) return 'Searching…';
  if (hasFailed) return 'Could not search';
  return `${pluralize(total, 'person', 'people')} found`;
}

function Facets({ onPress }: { onPress: () => void }) {
  const { gap } = useMetrics();
  return (
    <Strip style={styles.facets} gap={gap}>
      <TabChip label="Filters" icon="options-outline" isOn opensPage onPress={onPress} />
      {FACETS.map((label) => (
        <TabChip key={label} label={label} endIcon="chevron-down" opensPage onPress={onPress} />
      ))}
    </Strip>
  );
}

interface SortBarProps {
  countText: string;
  sort: SortKey;
  onSort: (sort: SortKey) => void;
}

function SortBar({ countText, sort, onSort }: SortBarProps) {
  const [isOpen, setOpen] = useState(false);
  // SORTS holds pairs of key and label, and their order is also the order of the menu.
  const currentLabel = SORTS.find(([key]) => key === sort)?.[1];
  return (
    <View style={styles.sort}>
      <View style={styles.line}>
        <LiveRegionText style={styles.count}>{countText}</LiveRegionText>
        <Pressable
          role="button"
          aria-label="Sort results"
          aria-expanded={isOpen}
          onPress={() => setOpen(!isOpen)}
          style={styles.opener}
        >
          <Text style={styles.by}>
            Sort by: <Text style={styles.current}>{currentLabel}</Text>
          </Text>
          <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={15} color={c.text} />
        </Pressable>
      </View>
      {isOpen && (
        <View role="radiogroup" aria-label="Sort by" style={styles.menu}>
          {SORTS.map(([key, label]) => (
            <OptionRow
              key={key}
              label={label}
              selected={key === sort}
              onPress={() => {
                onSort(key);
                // Choosing closes the menu, even if the same order is chosen again.
                setOpen(false);
              }}
            />
          ))}
        </View>
      )}
    </View>
  );
}

/**
 * The count takes the free width, which keeps the sort button at the right edge. The button's
 * minimum height of 48 leaves enough room for a finger around its small text.
 */
const styles = StyleSheet.create({
  facets: { marginTop: 14 },
  sort: { marginBottom: 6 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  count: { flex: 1, fontSize: 14, fontWeight: '700', color: c.text },
  opener: { flexDirection: 'row', alignItems: 'center', gap: 4, minHeight: 48 },
  by: { fontSize: 13.5, color: c.muted },
  current: { fontWeight: '700', color: c.text },
  menu: {
    marginBottom: 8,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 14,
  },
});
