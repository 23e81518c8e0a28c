/*
 * Lays out the quiz hub: the categories that pass the filters appear twice, first as quiz cards
 * and then as browse cards, with a promotion and the group choice between them. Filtering and
 * sorting happen here on each render, and the result is cut into rows for a single list. The
 * filters belong to the parent: a control builds a new set, hands it up, and the page changes when
 * it comes back as a prop. Quick start skips the cards and opens a random match.
 */
import { StyleSheet, Text, View } from 'react-native';
import { UnfinishedNotices } from '@/member-frame/cards/UnfinishedNotices';
import { Button, Card, EmptyState, Heading } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Strip } from '@/member-frame/kit/Strip';
import { useCachedScroll } from '@/member-frame/kit/useCached';
import { colors, mintType } from '@/theme/colors';
import { bp, space } from '@/theme/tokens';
import { piecesOf } from '@/utils/piecesOf';
import type { Navigate } from '@/utils/routes';
import { BrowseCard, QuizCard } from './Cards';
import {
  type Filters,
  filterCategories,
  type HubCategory,
  isOfLevel,
  NO_FILTERS,
  sortCategories,
} from './categories';
import { CHOICES, Choices } from './choices';
import { HowItPays } from './HowItPays';
import { Search } from './Search';

/**
 * Compared with the page width from usePageWidth.
 */
const THREE_COLUMNS_FROM = 1000;

interface BrowserProps {
  categories: readonly HubCategory[];
  filters: Filters;
  /**
   * Receives the complete set of filters, not just the change.
   */
  onFilter: (filters: Filters) => void;
  /** Without a fee, the member's last one is used. */
  onOpen: (category: HubCategory, fee?: number) => void;
  onNavigate: Navigate;
}

/** One row of the page: cards, a note that there are none, or what is between the two lists. */
interface PageRow {
  /**
   * Has to be unique over the whole page, because both card lists share one List.
   */
  key: string;
  kind: 'quiz' | 'browse' | 'none' | 'between';
  /**
   * Empty for 'none' and 'between', which draw no cards.
   */
  cards: readonly HubCategory[];
}

export function Browser({ categories, filters, onFilter, onOpen, onNavigate }: BrowserProps) {
  useCachedScroll();
  const width = usePageWidth();
  // The larger limit is tested first, because a wide page passes the phone test too. A width of
  // 1000 gives three columns, and one below bp.phone gives one.
  const columns = width >= THREE_COLUMNS_FROM ? 3 : width >= bp.phone ? 2 : 1;
  const matches = filterCategories(categories, filters);
  const sortedMatches = sortCategories(matches, filters.sort);
  // Merges a change into the filters of this render. Two calls in a row would both start from the
  // same old set and the second would undo the first, so pass related changes in one call.
  const changeFilters = (changes: Partial<Filters>) => onFilter({ ...filters, ...changes });

  // The 'between' row is added even when nothing matches. It holds the group choice, so a member
  // whose group has no matches can still pick another one.
  const rows: PageRow[] = [
    ...toRows(sortedMatches, columns, 'quiz'),
    ...(sortedMatches.length === 0 ? [{ key: 'none', kind: 'none', cards: [] } as const] : []),
    { key: 'between', kind: 'between', cards: [] },
    ...toRows(sortedMatches, columns, 'browse'),
  ];
  // A group chosen here also changes the quiz cards above it, since both lists are built from the
  // same matches.
  const between = (
    <>
      <CrashPromo onOpen={() => onNavigate('crash')} />
      <Heading style={styles.heading}>Browse by category</Heading>
      <Strip gap={0}>
        <Choices
          label="Category"
          options={CHOICES.firstGroups}
          value={filters.group}
          onChange={(group) => changeFilters({ group })}
        />
      </Strip>
    </>
  );

  // Draws only from categories that pass the current filters. If none of them has the wanted
  // level, it draws from all the matches instead of doing nothing.
  function dealCategory(difficulty: string) {
    const candidates = matches.filter((one) => isOfLevel(one, difficulty));
    const deck = candidates.length > 0 ? candidates : matches;
    // With 4 categories and a random value of 0.6, 2.4 is rounded down to index 2. An empty deck
    // gives undefined, and then nothing opens. No fee is passed on, so the member's last one
    // applies.
    const category = deck[Math.floor(Math.random() * deck.length)];
    if (category) onOpen(category);
  }

  return (
    <MintPage title="Quizzes" scroll={false}>
      <View style={styles.body}>
        <View style={styles.list}>
          <List
            rows={rows}
            keyOf={({ key }) => key}
            header={
              <>
                <UnfinishedNotices go={onNavigate} />
                <Text style={styles.intro}>
                  2,000+ quizzes open right now. Free rounds pay Silver for practice. Paid entries
                  pay diamonds per correct answer — 1 at $0.50, up to 4 at $2.00 — and a perfect 10,
                  inside the time limit, triggers the jackpot.
                </Text>
                <QuickStart onDeal={dealCategory} />
                <Search filters={filters} count={sortedMatches.length} onChange={changeFilters} />
              </>
            }
          >
            {({ kind, cards }) => {
              if (kind === 'between') return between;
              if (kind === 'none') return <NoMatches onReset={() => onFilter(NO_FILTERS)} />;
              const CategoryCard = kind === 'quiz' ? QuizCard : BrowseCard;
              // The width limit matters in a row that is not full: with three columns, a single
              // card would otherwise stretch over the whole line instead of a third of it.
              return (
                <View style={styles.line}>
                  {cards.map((card) => (
                    <View key={card.code} style={[styles.cell, { maxWidth: `${100 / columns}%` }]}>
                      <CategoryCard category={card} priceFilter={filters.price} onOpen={onOpen} />
                    </View>
                  ))}
                </View>
              );
            }}
          </List>
        </View>
        {width >= bp.desktop && (
          <HowItPays practiceText="Silver-tier quizzes cost nothing and pay Silver coins. Use them to warm up before staking real money. Silver has no cash value." />
        )}
      </View>
    </MintPage>
  );
}

/**
 * The same categories occur in both lists, so the key starts with the kind: 'quiz food,cars' and
 * 'browse food,cars' stay apart. The codes in it give a row a new key when its cards change.
 */
function toRows(list: readonly HubCategory[], columns: number, kind: 'quiz' | 'browse'): PageRow[] {
  return piecesOf(list, columns).map((cards) => ({
    key: `${kind} ${cards.map(({ code }) => code)}`,
    kind,
    cards,
  }));
}

/**
 * The label is what the button shows and also its React key, so labels must differ. The second
 * value goes to isOfLevel.
 */
const DEALS = [
  ['Easy', 'easy'],
  ['Medium', 'medium'],
  ['Hard', 'hard'],
  ['Surprise me', 'all'],
] as const;

function QuickStart({ onDeal }: { onDeal: (difficulty: string) => void }) {
  return (
    <Card tone="good">
      <Heading style={styles.title}>Straight into a test</Heading>
      <Text style={styles.text}>
        Skip the browsing. Pick a difficulty and we deal you a random category at your last entry.
      </Text>
      <View style={styles.deals}>
        {DEALS.map(([label, difficulty]) => (
          <Button
            key={label}
            title={label}
            variant="secondary"
            onPress={() => onDeal(difficulty)}
            style={styles.deal}
          />
        ))}
      </View>
    </Card>
  );
}

/**
 * Resetting replaces the whole set of filters, so the sort order and the group go back to their
 * defaults together with the search.
 */
function NoMatches({ onReset }: { onReset: () => void }) {
  return (
    <EmptyState
      icon="search-outline"
      title="Nothing matches those filters"
      hint="Try a wider price band, or clear the search and start from the full list."
      action={<Button title="Reset filters" onPress={onReset} />}
    />
  );
}

function CrashPromo({ onOpen }: { onOpen: () => void }) {
  return (
    <Card tone="warn">
      <Heading style={styles.title}>
        <Text aria-hidden>🔥 </Text>
        Crash quiz
      </Heading>
      <Text style={styles.text}>
        The multiplier climbs with every correct answer. Bank whenever you like — one wrong answer
        ends the run and the stake is gone.
      </Text>
      <Button title="Open crash quiz" variant="secondary" onPress={onOpen} style={styles.open} />
    </Card>
  );
}

const styles = StyleSheet.create({
  body: { flex: 1, flexDirection: 'row' },
  list: { flex: 1 },
  line: { flexDirection: 'row', gap: space.md },
  cell: { flex: 1 },
  intro: { ...mintType.body, marginBottom: space.md },
  title: mintType.h3,
  text: { ...mintType.body, marginTop: 4 },
  deals: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: space.md },
  deal: { flexGrow: 1, flexBasis: '45%' },
  heading: {
    marginTop: space.md,
    marginBottom: space.md,
    fontSize: 19,
    fontWeight: '800',
    color: colors.text1,
  },
  open: { marginTop: space.md },
});
