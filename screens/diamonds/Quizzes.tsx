/*
 * Lets the member find and start a quiz. The quizzes, the member's stats and the diamond rate load
 * separately, so one of them can fail without hiding the others. The search text and the filters
 * then decide what the list holds: with neither, the quizzes appear in groups under headings; with
 * either, they become one flat list of matches. Headings and quizzes share a single list, so each
 * row is one or the other and is told apart by its fields.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { diamondRepository } from '@/member-frame/data/diamonds';
import { type DiamondQuiz, quizRepository } from '@/member-frame/data/quizzes';
import { Async, Button, Card, Heading, Screen } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { SearchBar } from '@/member-frame/kit/SearchBar';
import { SectionHead } from '@/member-frame/kit/SectionHead';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { countActive, filterQuizzes, groupsOf, NO_FILTERS, topicsOf } from './quizzes/catalogue';
import { FilterPanel } from './quizzes/FilterPanel';
import { QuizCard } from './quizzes/QuizCard';
import { RateBanner } from './quizzes/RateBanner';
import { Stats } from './quizzes/Stats';
import { Topics } from './quizzes/Topics';

/** Lists short quizzes that earn diamonds. */
export default function V1Quizzes({ onNavigate: go }: Pick<ScreenProps, 'onNavigate'>) {
  const quizzes = useCached('quizzes', quizRepository.list, []);
  const stats = useAsync(quizRepository.stats, []);
  const rate = useAsync(diamondRepository.rate, []);
  const [search, setSearch] = useState('');
  // Holds the chosen topic together with the other filters. Changes must spread the old value, as
  // `setTopic` does, or they would drop the rest.
  const [filters, setFilters] = useState(NO_FILTERS);
  const [isFilterOpen, setFilterOpen] = useState(false);

  const allQuizzes = quizzes.data ?? [];
  // Taken from all quizzes and not from the matches, so choosing one topic doesn't remove the
  // others from the choice.
  const topics = topicsOf(allQuizzes);
  // Computed even if nothing is filtered, because the banner's play button opens the first match.
  // If there is none, that button does nothing.
  const matches = filterQuizzes(allQuizzes, filters, search);
  // A search of spaces only doesn't count, so the groups stay while the member has typed nothing
  // else.
  const isFiltered = search.trim() !== '' || countActive(filters) > 0;
  // Wraps each match so that it has the same shape as the quiz rows in the groups.
  const rows = isFiltered ? matches.map((quiz) => ({ quiz })) : groupRows(allQuizzes);
  const playQuiz = ({ id }: DiamondQuiz) => go('community-quiz-play', { quizId: id });
  const setTopic = (topic: string | undefined) => setFilters({ ...filters, topic });

  return (
    <Screen scroll={false}>
      <List<Row>
        load={{
          ...quizzes,
          // Replaces the `refresh` that was spread from `quizzes`, so it must come after the
          // spread. Refreshing the list then also updates the stats, while the rate keeps its
          // value.
          refresh: () => {
            quizzes.refresh();
            stats.refresh();
          },
        }}
        rows={rows}
        keyOf={(row) => ('quiz' in row ? row.quiz.id : row.heading)}
        header={
          <>
            <Heading level={1} style={type.h1}>
              Quizzes
            </Heading>
            <Text style={styles.lead}>Learn, test and earn diamonds.</Text>
            <Async load={rate}>
              {(diamondRate) => (
                <RateBanner
                  rate={diamondRate}
                  dailyCap={stats.data?.dailyCap}
                  onPlay={() => matches[0] && playQuiz(matches[0])}
                  onRewards={() => go('community-wallet')}
                />
              )}
            </Async>
            <Async load={stats}>{(latest) => <Stats stats={latest} />}</Async>
            <SearchBar
              value={search}
              onChangeText={setSearch}
              placeholder="Search quiz topics"
              clearable
              onFilter={() => setFilterOpen(true)}
              filterCount={countActive(filters)}
            />
            <View style={styles.topics}>
              {topics.length > 1 && (
                <Topics topics={topics} selectedTopic={filters.topic} onChoose={setTopic} />
              )}
            </View>
            <FilterPanel
              open={isFilterOpen}
              onClose={() => setFilterOpen(false)}
              filters={filters}
              topics={topics}
              onChange={(changes) => setFilters({ ...filters, ...changes })}
              onClear={() => {
                // Clears the search too, because the two narrow the list together: a leftover
                // search could still hide quizzes after the filters are gone.
                setFilters(NO_FILTERS);
                setSearch('');
              }}
            />
          </>
        }
        empty={
          allQuizzes.length === 0 ? (
            {
              icon: 'help-circle-outline',
              title: 'No quizzes available',
              hint: 'New quizzes are added regularly. Check back shortly.',
            }
          ) : (
            <Card>
              <Text style={type.body}>
                {search === '' ? 'No quizzes in this topic yet.' : `Nothing matches “${search}”.`}
              </Text>
              {(search !== '' || filters.topic !== undefined) && (
                <Button
                  title="Clear filters"
                  variant="secondary"
                  onPress={() => {
                    // Removes the search and the topic, the two things that make this button
                    // appear. `setTopic` spreads the current filters, so other filters stay as
                    // they are.
                    setSearch('');
                    setTopic(undefined);
                  }}
                  style={styles.clear}
                />
              )}
            </Card>
          )
        }
      >
        {(row) =>
          'quiz' in row ? (
            <QuizCard quiz={row.quiz} onPlay={() => playQuiz(row.quiz)} />
          ) : (
            <View style={styles.heading}>
              <SectionHead title={row.heading} sub={row.sub} />
            </View>
          )
        }
      </List>
    </Screen>
  );
}

/**
 * Code that reads a row tests `'quiz' in row`, so a heading row must never get a field named
 * `quiz`. A heading's text also serves as its list key and must be unique.
 */
type Row = { quiz: DiamondQuiz } | { heading: string; sub: string };

/**
 * Builds the rows of the unfiltered list: each group's heading followed by its quizzes,
 * recommended ones first.
 */
function groupRows(allQuizzes: DiamondQuiz[]): Row[] {
  const { recommended, popular } = groupsOf(allQuizzes);
  // A group without quizzes gives no rows at all, so no heading stands alone. With 2 recommended
  // quizzes and no popular ones, the list has 3 rows: one heading and two quizzes.
  const rowsOf = (heading: string, sub: string, quizzes: DiamondQuiz[]): Row[] =>
    quizzes.length === 0 ? [] : [{ heading, sub }, ...quizzes.map((quiz) => ({ quiz }))];
  return [
    ...rowsOf('Recommended for you', 'Topics you have not played yet.', recommended),
    ...rowsOf('Popular quizzes', 'Most played by other members.', popular),
  ];
}

/**
 * The topics' margin belongs to a view that is always there, so the space below the search bar
 * stays even if there are too few topics to show.
 */
const styles = StyleSheet.create({
  lead: { ...type.body, marginTop: 2, marginBottom: 14 },
  topics: { marginTop: 16 },
  heading: { marginTop: 6, marginBottom: 12 },
  clear: { marginTop: 12 },
});
