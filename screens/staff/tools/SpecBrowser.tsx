/*
 * Shows chapters, invariants and search results as three tabs over a shared header of totals,
 * search field and chips. Chapters and invariants load when the page opens, and one pull refreshes
 * both. A search runs apart from them in `useSearch`, which switches to the results tab when its
 * reply arrives. Which chapter and epic are open is held here rather than in the cards, so at most
 * one of each is open at a time.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { api } from '@/api/backend';
import { Button, Card, Chip, EmptyState, LoadingState, Row, SearchField } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { colors } from '@/theme/colors';
import { number, records, text, type Wire } from '@/utils/json';
import { refusalOf } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { ChapterCard } from './browser/ChapterCard';
import { FoundFeature } from './browser/FeatureCard';
import { InvariantCard } from './browser/InvariantCard';
import { Facts } from './Facts';
import { NONE } from './panel/figures';

/** Lists what the product does, feature by feature, and the rules that no feature may break. */
export default function SpecBrowserScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const [tab, setTab] = useState<'chapters' | 'invariants' | 'search'>('chapters');
  const tree = useCached('chapters', () => api.getSpecChapters(), []);
  const rules = useCached('invariants', () => api.getSpecInvariants(), []);
  // The callback runs after the results are set, so staff who submit from another tab are taken to
  // them.
  const search = useSearch(() => setTab('search'));
  // Holds a key from `keyOf`. Closing a chapter doesn't clear `openEpic`.
  const [openChapter, setOpenChapter] = useState<string>();
  const [openEpic, setOpenEpic] = useState<string>();
  const pageProps = {
    title: 'Spec Browser',
    backLabel: '‹ Back',
    onBack,
    right: <StatusPill tone={colors.orange} label="ADMIN" dot={false} />,
  };
  // Waits for both loads, since the header needs figures from each.
  if (tree.loading || rules.loading) {
    return (
      <MintPage {...pageProps}>
        <LoadingState label="Loading spec..." />
      </MintPage>
    );
  }
  // The refusal is taken from the chapters alone and replaces the whole page, tabs included.
  // Without the header there is no way back in it, so the empty state has its own button.
  if (tree.data?.success === false) {
    const refusal = refusalOf(tree.data);
    return (
      <MintPage centred>
        <EmptyState
          emoji="🔒"
          title={refusal === 'access_denied' ? 'Admin only' : toMemberText(refusal, 'Admin only')}
          hint="The Spec Browser is available to admin users only."
          action={<Button title="Back" onPress={onBack} />}
        />
      </MintPage>
    );
  }

  const chapters = records(tree.data?.chapters);
  const invariants = records(rules.data?.invariants);
  // Adds up one figure per chapter: feature counts of 3 and 4 give 7, and `() => 1` counts the
  // chapters themselves. Without data it gives `NONE`, so a failed load isn't shown as a total of
  // 0.
  const sumOf = (countIn: (chapter: Wire) => unknown) =>
    tree.data ? chapters.reduce((sum, chapter) => sum + number(countIn(chapter)), 0) : NONE;
  // Chapters and invariants have separate loads, so one label can show a number while the other
  // shows `NONE`.
  const tabs = [
    { key: 'chapters', label: `Chapters (${tree.data ? chapters.length : NONE})` },
    { key: 'invariants', label: `Invariants (${rules.data ? invariants.length : NONE})` },
    { key: 'search', label: `Results (${search.results.length})` },
  ] as const;
  // Passed to each list as its header, so it scrolls with the rows.
  const header = (
    <>
      <Card style={styles.counts}>
        <Facts
          facts={[
            ['Chapters', sumOf(() => 1)],
            ['Epics', sumOf(({ epic_count }) => epic_count)],
            ['Features', sumOf(({ feature_count }) => feature_count)],
            ['Invariants', rules.data ? invariants.length : NONE],
          ]}
        />
      </Card>
      <Row style={styles.search}>
        <View style={styles.field}>
          <SearchField
            value={search.query}
            onChange={search.setQuery}
            placeholder="Search features, journeys..."
            onSubmit={search.submit}
          />
        </View>
        <Button
          title="Search"
          busy={search.busy}
          disabled={!search.query.trim()}
          onPress={search.submit}
        />
      </Row>
      <Row style={styles.tabs}>
        {tabs.map(({ key, label }) => (
          <Chip key={key} label={label} selected={key === tab} onPress={() => setTab(key)} />
        ))}
      </Row>
    </>
  );
  // One pull reloads both loads from any tab. These two values therefore replace the lists' own
  // below. The results list also drops the error of `tree`, which says nothing about a search.
  const { refreshing, onRefresh: refresh } = pullToRefresh(tree, rules);
  const listProps = { keyOf, header };
  return (
    <MintPage {...pageProps} scroll={false}>
      {tab === 'chapters' && (
        <List {...listProps} load={{ ...tree, refreshing, refresh }} rows={chapters}>
          {(chapter, index) => {
            // Must be the same key that the list uses, so that a chapter without an id can be
            // opened too. Tapping the open chapter closes it.
            const key = keyOf(chapter, index);
            return (
              <ChapterCard
                chapter={chapter}
                isOpen={key === openChapter}
                onPress={() => setOpenChapter(key === openChapter ? undefined : key)}
                openEpic={openEpic}
                onEpic={(epic) => setOpenEpic(epic === openEpic ? undefined : epic)}
              />
            );
          }}
        </List>
      )}
      {tab === 'invariants' && (
        <List {...listProps} load={{ ...rules, refreshing, refresh }} rows={invariants}>
          {(invariant) => <InvariantCard invariant={invariant} />}
        </List>
      )}
      {tab === 'search' && (
        <List
          {...listProps}
          load={{ ...tree, error: undefined, refreshing, refresh }}
          rows={search.results}
          empty={{
            emoji: '🔍',
            title: search.query ? 'No results found' : 'Enter a search term',
          }}
        >
          {(hit) => <FoundFeature hit={hit} />}
        </List>
      )}
    </MintPage>
  );
}

/**
 * A row without an id is known by its position, such as `at 3`, so its key passes to another row
 * if the order changes.
 */
const keyOf = ({ id }: Wire, index: number): string => text(id) || `at ${index}`;

/** Searches when the text is submitted. Only the reply to the newest search counts. */
function useSearch(onFound: () => void) {
  const [query, setQuery] = useState('');
  const [results, setResults] = useState<readonly Wire[]>([]);
  const [busy, setBusy] = useState(false);
  // Identifies the newest search. A ref fits because a running `submit` must see the current
  // value, not the one from its own render.
  const latestSearch = useRef<object>(undefined);

  async function submit(): Promise<void> {
    const trimmedQuery = query.trim();
    // The button is disabled for blank text, but the field can submit as well, so this check
    // covers both.
    if (!trimmedQuery) return;
    // A new object differs from every other, so even two searches for the same text can be told
    // apart.
    const thisSearch = {};
    latestSearch.current = thisSearch;
    setBusy(true);
    // A failed request becomes undefined, which ends below with the earlier results and the tab
    // left as they were.
    const reply = await api.searchSpec(trimmedQuery).catch(() => undefined);
    // If A is followed by B, the reply to A stops here. It mustn't clear `busy` either, because B
    // is still running.
    if (latestSearch.current !== thisSearch) return;
    setBusy(false);
    if (reply === undefined) return;
    setResults(records(reply?.results));
    onFound();
  }
  // `submit` is wrapped so that callers get no promise back.
  return { query, setQuery, results, busy, submit: () => void submit() };
}

const styles = StyleSheet.create({
  counts: { paddingBottom: 0 },
  search: { gap: 8 },
  field: { flex: 1 },
  tabs: { flexWrap: 'wrap', marginTop: 14, marginBottom: 6 },
});
