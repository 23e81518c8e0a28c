/*
 * Shows the solo quizzes as a paged list under a search field, featured quizzes and filters.
 * Category, difficulty, sort order and search go to `readCatalogue` and start a new load when they
 * change, while the price is applied here to the rows already loaded. The form keeps the typed
 * text apart from the text searched for; submitting, refreshing or changing a filter copies the
 * first into the second. The matches, the heading and the category names are worked out on each
 * render from the form and the loaded pages.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { UnfinishedNotices } from '@/member-frame/cards/UnfinishedNotices';
import { type QuizConfig, readCatalogue } from '@/member-frame/data/quizConfigs';
import { Button, Card, Chip, EmptyState, Heading } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { SearchField } from '@/member-frame/kit/SearchField';
import { Strip } from '@/member-frame/kit/Strip';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { usePages } from '@/member-frame/kit/usePages';
import { useNewHeading } from '@/platform/tapRule';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { sameContent } from '@/utils/same';
import { CategoryRail } from './catalogue/CategoryRail';
import { FilterDrawer } from './catalogue/FilterDrawer';
import {
  CHOICES,
  type ExploreFilters,
  hasPrice,
  NO_FILTERS,
  toCategoryChoices,
} from './catalogue/filters';
import { Lucky } from './catalogue/Lucky';
import { FeaturedCard, QuizCard } from './catalogue/QuizCard';
import { TitledStrip } from './catalogue/TitledStrip';
import { Choices } from './hub/choices';
import { HowItPays } from './hub/HowItPays';

/**
 * From this page width on, the list has three columns and `HowItPays` stands beside it. Below it
 * there are two columns and no panel.
 */
const WIDE = 1200;

/**
 * The form says `all` where no choice is made; the query leaves such a filter out by passing
 * `undefined`.
 */
const unlessAll = (key: string) => (key === 'all' ? undefined : key);

/** All solo quizzes, free and paid. */
export default function ExploreScreen({ onNavigate: go }: Pick<ScreenProps, 'onNavigate'>) {
  const isWide = usePageWidth() >= WIDE;
  // `typed` follows each keystroke, `search` changes only when a load should use the text. With
  // one value for both, each letter would start a load, because the load depends on `search`.
  const [form, setForm] = useFormDraft('search', () => ({
    filters: NO_FILTERS,
    typed: '',
    search: '',
  }));
  const { filters, typed: typedText, search } = form;
  const [isDrawerOpen, setDrawerOpen] = useState(false);
  const { category, difficulty, price, sort } = filters;

  // The list at the end must name each form value that the query uses, or a change would leave old
  // rows on the page. The price is in neither, so choosing another price doesn't by itself start a
  // load.
  const load = usePages(
    'quiz catalogue',
    ({ page }) =>
      readCatalogue(
        {
          category: unlessAll(category),
          difficulty: unlessAll(difficulty),
          sort,
          search: search || undefined,
        },
        page,
      ),
    [category, difficulty, sort, search],
  );
  // Until the first reply there is no data, and the defaults let the lines below work on empty
  // lists.
  const { rows = [], total = 0, featured = [], categories } = load.data ?? {};
  // Covers only the pages loaded so far. With 40 of 41 quizzes loaded, no match here doesn't mean
  // that there is none, which is why the empty state words the two cases differently.
  const matches = rows.filter((quiz) => hasPrice(quiz, price));
  // An empty list of categories is turned into `undefined`, so that `useLastDefined` can hold on
  // to the last one with content. The rail and the heading then keep their names while another
  // load runs.
  const categoryChoices = toCategoryChoices(
    useLastDefined(categories?.length ? categories : undefined) ?? [],
    total,
  );
  const categoryName = categoryChoices.find(({ key }) => key === category)?.name ?? '';

  // Each new load searches for what is typed at that moment.
  const applyFilters = (next: ExploreFilters) =>
    setForm({ filters: next, typed: typedText, search: typedText });
  // Resets the filters but keeps the sort order. If they already have their defaults, only the
  // search can be narrowing the list, so the search and the typed text are cleared. Otherwise the
  // typed text stays and is searched for: with a category chosen and `zzz` typed, the first press
  // resets the category and the second clears `zzz`.
  function resetFilters() {
    const defaults = { ...NO_FILTERS, sort };
    if (sameContent(filters, defaults)) setForm({ filters, typed: '', search: '' });
    else applyFilters(defaults);
  }
  // Wraps a load so that it also takes up the typed text. The explicit `run` matters when the text
  // hasn't changed: no dependency of the load differs then, and setting the form alone would start
  // nothing.
  const withSearch = (run: () => void) => () => {
    setForm({ ...form, search: typedText });
    run();
  };
  const openQuiz = (quiz: QuizConfig) => go('quiz-detail', { config: quiz });
  // The sort order counts here as well, so a changed order marks the "Filters" chip as selected.
  // The search doesn't count.
  const isFiltered = !sameContent(filters, NO_FILTERS);
  const heading = category === 'all' ? 'All quizzes' : `${categoryName} quizzes`;
  // The filters disappear while the quizzes load. A new page is read from its top.
  useNewHeading(load.data && (isFiltered || search) ? heading : undefined);

  // The header and the subtitle wait for the first data. The subtitle falls back to the number of
  // matches if the total is 0. More pages come by hand, from a button that counts what isn't
  // loaded yet: 41 in total less 40 rows gives 1 remaining. A quiz without an id gets a key from
  // its position.
  return (
    <MintPage
      scroll={false}
      title="Explore & Play"
      subtitle={
        load.data && `${formatWhole(total || matches.length)} quizzes · play solo, win coins`
      }
    >
      <View style={styles.page}>
        <View style={styles.main}>
          <List
            load={{ ...load, refresh: withSearch(load.refresh) }}
            rows={matches}
            keyOf={({ id }, index) => id || `at ${index}`}
            columns={isWide ? 3 : 2}
            header={
              load.data && (
                <>
                  <UnfinishedNotices go={go} />
                  <Lucky onPlay={() => go('quick-play')} />
                  <SearchField
                    value={typedText}
                    onChange={(next) => setForm({ ...form, typed: next })}
                    placeholder="Search quizzes, categories…"
                    onSubmit={withSearch(load.reload)}
                  />
                  {featured.length > 0 && (
                    <TitledStrip title="Featured" hint="Hot picks">
                      {featured.map((quiz, index) => (
                        // biome-ignore lint/suspicious/noArrayIndexKey: a quiz can be featured twice
                        <FeaturedCard key={index} quiz={quiz} onPress={() => openQuiz(quiz)} />
                      ))}
                    </TitledStrip>
                  )}
                  <CategoryRail
                    categories={categoryChoices}
                    selectedKey={category}
                    onChoose={(key) => applyFilters({ ...filters, category: key })}
                  />
                  <Strip gap={0}>
                    <Choices
                      label="Difficulty"
                      options={CHOICES.difficulty}
                      value={difficulty}
                      onChange={(key) => applyFilters({ ...filters, difficulty: key })}
                    />
                    <Chip
                      icon="☰"
                      label="Filters"
                      selected={isFiltered}
                      onPress={() => setDrawerOpen(true)}
                    />
                  </Strip>
                  <View style={styles.row}>
                    <Heading style={[styles.heading, styles.grow]}>{heading}</Heading>
                    <Text style={styles.sort}>{`↓ ${sort === 'latest' ? 'Latest' : sort}`}</Text>
                  </View>
                </>
              )
            }
            empty={
              <EmptyState
                emoji="🔎"
                title={
                  load.morePages.hasMore
                    ? `None of the first ${rows.length} quizzes match those filters.`
                    : 'No quizzes match those filters.'
                }
                action={<Button title="Reset filters" onPress={resetFilters} />}
              />
            }
            morePages={{
              ...load.morePages,
              byHand: true,
              label: `Load more quizzes (${total - rows.length} remaining)`,
            }}
            footer={
              <Card style={styles.crash}>
                <Text style={styles.heading}>Crash quiz</Text>
                <Text style={styles.text}>
                  $0.50 stake, push the multiplier up to 50×. One wrong answer and you lose it all.
                </Text>
                <Button title="Open crash quiz" variant="secondary" onPress={() => go('crash')} />
              </Card>
            }
          >
            {(quiz) => <QuizCard quiz={quiz} onPress={() => openQuiz(quiz)} />}
          </List>
        </View>
        {isWide && (
          <HowItPays
            practiceText="New accounts get 3,000 Silver — enough for three tests at no cash risk. Silver rounds pay Silver, not diamonds."
            onPractise={() => go('quick-play')}
          />
        )}
      </View>
      <FilterDrawer
        open={isDrawerOpen}
        filters={filters}
        categories={categoryChoices}
        count={matches.length}
        onChange={applyFilters}
        onClose={() => setDrawerOpen(false)}
      />
    </MintPage>
  );
}

/**
 * `grow` gives the heading the width left in its row and lets it shrink below the width of its
 * text, so a long category name doesn't push out the sort label.
 */
const styles = StyleSheet.create({
  page: { flex: 1, flexDirection: 'row', width: '100%', maxWidth: 1560, alignSelf: 'center' },
  main: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  grow: { flex: 1, minWidth: 0 },
  heading: { ...mintType.h2, marginBottom: 10 },
  sort: { marginBottom: 10, fontSize: 13, fontWeight: '600', color: colors.text2 },
  crash: { marginTop: space.md },
  text: { ...mintType.body, marginBottom: 12 },
});
