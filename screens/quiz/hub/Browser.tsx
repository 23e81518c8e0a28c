import { StyleSheet, Text, View } from 'react-native';
import { PaidFor } from '../../../member-frame/cards/PaidFor';
import { Button, Card, EmptyState, Heading } from '../../../member-frame/kit';
import { usePageWidth } from '../../../member-frame/kit/Column';
import { List } from '../../../member-frame/kit/List';
import { MintPage } from '../../../member-frame/kit/mint/MintPage';
import { Strip } from '../../../member-frame/kit/Strip';
import { useCachedScroll } from '../../../member-frame/kit/useCached';
import { colors } from '../../../theme/colors';
import { bp, space } from '../../../theme/tokens';
import { piecesOf } from '../../../utils/piecesOf';
import type { Navigate } from '../../../utils/routes';
import { BrowseCard, QuizCard } from './Cards';
import {
  type Filters,
  filterCategories,
  type HubCategory,
  isOfLevel,
  NO_FILTERS,
  sorted,
} from './categories';
import { CHOICES, Choices } from './choices';
import { HowItPays } from './HowItPays';
import { Search } from './Search';

const THREE_FROM = 1000;

interface BrowserProps {
  categories: readonly HubCategory[];
  filters: Filters;
  onFilter: (filters: Filters) => void;
  /** Without a fee, the member's last one is used. */
  onOpen: (category: HubCategory, fee?: number) => void;
  onNavigate: Navigate;
}

/** One row of the page: cards, a note that there are none, or what is between the two lists. */
interface Line {
  key: string;
  look: 'quiz' | 'browse' | 'none' | 'between';
  cards: readonly HubCategory[];
}

export function Browser({ categories, filters, onFilter, onOpen, onNavigate }: BrowserProps) {
  useCachedScroll();
  const width = usePageWidth();
  const columns = width >= THREE_FROM ? 3 : width >= bp.phone ? 2 : 1;
  const matches = filterCategories(categories, filters);
  const sortedMatches = sorted(matches, filters.sort);
  const change = (changes: Partial<Filters>) => onFilter({ ...filters, ...changes });

  const lines: Line[] = [
    ...inLines(sortedMatches, columns, 'quiz'),
    ...(sortedMatches.length === 0 ? [{ key: 'none', look: 'none', cards: [] } as const] : []),
    { key: 'between', look: 'between', cards: [] },
    ...inLines(sortedMatches, columns, 'browse'),
  ];
  const between = (
    <>
      <CrashPromo onOpen={() => onNavigate('crash')} />
      <Heading style={styles.heading}>Browse by category</Heading>
      <Strip gap={0}>
        <Choices
          label="Category"
          options={CHOICES.firstGroups}
          value={filters.group}
          onChange={(group) => change({ group })}
        />
      </Strip>
    </>
  );

  function deal(difficulty: string) {
    const fitting = matches.filter((one) => isOfLevel(one, difficulty));
    const deck = fitting.length > 0 ? fitting : matches;
    const category = deck[Math.floor(Math.random() * deck.length)];
    if (category) onOpen(category);
  }

  return (
    <MintPage title="Quizzes" scroll={false}>
      <View style={styles.body}>
        <View style={styles.list}>
          <List
            rows={lines}
            keyOf={({ key }) => key}
            header={
              <>
                <PaidFor go={onNavigate} />
                <Text style={styles.intro}>
                  2,000+ quizzes open right now. Free rounds pay Silver for practice. Paid entries
                  pay diamonds per correct answer — 1 at $0.50, up to 4 at $2.00 — and a perfect 10,
                  inside the time limit, triggers the jackpot.
                </Text>
                <QuickStart onDeal={deal} />
                <Search filters={filters} count={sortedMatches.length} onChange={change} />
              </>
            }
          >
            {({ look, cards }) => {
              if (look === 'between') return between;
              if (look === 'none') return <Nothing onReset={() => onFilter(NO_FILTERS)} />;
              const CategoryCard = look === 'quiz' ? QuizCard : BrowseCard;
              return (
                <View style={styles.line}>
                  {cards.map((card) => (
                    <View key={card.code} style={[styles.cell, { maxWidth: `${100 / columns}%` }]}>
                      <CategoryCard category={card} price={filters.price} onOpen={onOpen} />
                    </View>
                  ))}
                </View>
              );
            }}
          </List>
        </View>
        {width >= bp.desktop && (
          <HowItPays practice="Silver-tier quizzes cost nothing and pay Silver coins. Use them to warm up before staking real money. Silver has no cash value." />
        )}
      </View>
    </MintPage>
  );
}

function inLines(list: readonly HubCategory[], columns: number, look: 'quiz' | 'browse'): Line[] {
  return piecesOf(list, columns).map((cards) => ({
    key: `${look} ${cards.map(({ code }) => code)}`,
    look,
    cards,
  }));
}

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

function Nothing({ onReset }: { onReset: () => void }) {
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
  intro: { marginBottom: space.md, fontSize: 14, lineHeight: 20, color: colors.text2 },
  title: { fontSize: 17, fontWeight: '800', color: colors.text1 },
  text: { marginTop: 4, fontSize: 14, lineHeight: 20, color: colors.text2 },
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
