import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { api } from '../../../api/backend';
import {
  Button,
  Card,
  Chip,
  EmptyState,
  LoadingState,
  Row,
  SearchField,
} from '../../../member-frame/kit';
import { inWords } from '../../../member-frame/kit/errorText';
import { List } from '../../../member-frame/kit/List';
import { MintPage } from '../../../member-frame/kit/mint/MintPage';
import { StatusPill } from '../../../member-frame/kit/StatusPill';
import { pullToRefresh } from '../../../member-frame/kit/useAsync';
import { useCached } from '../../../member-frame/kit/useCached';
import { colors } from '../../../theme/colors';
import { number, records, text, type Wire } from '../../../utils/json';
import { refusalOf } from '../../../utils/reply';
import type { ScreenProps } from '../../../utils/routes';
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
  const search = useSearch(() => setTab('search'));
  const [openChapter, setOpenChapter] = useState<string>();
  const [openEpic, setOpenEpic] = useState<string>();
  const frame = {
    title: 'Spec Browser',
    backLabel: '‹ Back',
    onBack,
    right: <StatusPill tone={colors.orange} label="ADMIN" dot={false} />,
  };
  if (tree.loading || rules.loading) {
    return (
      <MintPage {...frame}>
        <LoadingState label="Loading spec..." />
      </MintPage>
    );
  }
  if (tree.data?.success === false) {
    const refusal = refusalOf(tree.data);
    return (
      <MintPage centred>
        <EmptyState
          emoji="🔒"
          title={refusal === 'access_denied' ? 'Admin only' : inWords(refusal, 'Admin only')}
          hint="The Spec Browser is available to admin users only."
          action={<Button title="Back" onPress={onBack} />}
        />
      </MintPage>
    );
  }

  const chapters = records(tree.data?.chapters);
  const invariants = records(rules.data?.invariants);
  const sum = (countIn: (chapter: Wire) => unknown) =>
    tree.data ? chapters.reduce((all, chapter) => all + number(countIn(chapter)), 0) : NONE;
  const tabs = [
    { key: 'chapters', label: `Chapters (${tree.data ? chapters.length : NONE})` },
    { key: 'invariants', label: `Invariants (${rules.data ? invariants.length : NONE})` },
    { key: 'search', label: `Results (${search.results.length})` },
  ] as const;
  const header = (
    <>
      <Card style={styles.counts}>
        <Facts
          facts={[
            ['Chapters', sum(() => 1)],
            ['Epics', sum(({ epic_count }) => epic_count)],
            ['Features', sum(({ feature_count }) => feature_count)],
            ['Invariants', rules.data ? invariants.length : NONE],
          ]}
        />
      </Card>
      <Row style={styles.search}>
        <View style={styles.field}>
          <SearchField
            value={search.typed}
            onChange={search.type}
            placeholder="Search features, journeys..."
            onSubmit={search.run}
          />
        </View>
        <Button
          title="Search"
          busy={search.busy}
          disabled={!search.typed.trim()}
          onPress={search.run}
        />
      </Row>
      <Row style={styles.tabs}>
        {tabs.map(({ key, label }) => (
          <Chip key={key} label={label} selected={key === tab} onPress={() => setTab(key)} />
        ))}
      </Row>
    </>
  );
  const { refreshing, onRefresh: refresh } = pullToRefresh(tree, rules);
  const common = { keyOf, header };
  return (
    <MintPage {...frame} scroll={false}>
      {tab === 'chapters' && (
        <List {...common} load={{ ...tree, refreshing, refresh }} rows={chapters}>
          {(chapter, index) => {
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
        <List {...common} load={{ ...rules, refreshing, refresh }} rows={invariants}>
          {(invariant) => <InvariantCard invariant={invariant} />}
        </List>
      )}
      {tab === 'search' && (
        <List
          {...common}
          load={{ ...tree, error: undefined, refreshing, refresh }}
          rows={search.results}
          empty={{
            emoji: '🔍',
            title: search.typed ? 'No results found' : 'Enter a search term',
          }}
        >
          {(hit) => <FoundFeature hit={hit} />}
        </List>
      )}
    </MintPage>
  );
}

const keyOf = ({ id }: Wire, index: number): string => text(id) || `at ${index}`;

/** Searches when the text is submitted. Only the reply to the newest search counts. */
function useSearch(onFound: () => void) {
  const [typed, type] = useState('');
  const [results, setResults] = useState<readonly Wire[]>([]);
  const [busy, setBusy] = useState(false);
  const newest = useRef<object>(undefined);

  async function run(): Promise<void> {
    const query = typed.trim();
    if (!query) return;
    const ownKey = {};
    newest.current = ownKey;
    setBusy(true);
    const reply = await api.searchSpec(query).catch(() => undefined);
    if (newest.current !== ownKey) return;
    setBusy(false);
    if (reply === undefined) return;
    setResults(records(reply?.results));
    onFound();
  }
  return { typed, type, results, busy, run: () => void run() };
}

const styles = StyleSheet.create({
  counts: { paddingBottom: 0 },
  search: { gap: 8 },
  field: { flex: 1 },
  tabs: { flexWrap: 'wrap', marginTop: 14, marginBottom: 6 },
});
