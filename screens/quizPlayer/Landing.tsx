/*
 * Renders the public task page: a search field, tier cards, filter chips and the list of tasks
 * that pass them. LandingScreen holds the state and hands values and callbacks down to its parts.
 * The tier and the debounced search text go to readTaskCatalogue, and a change in either loads the
 * catalogue again; format and location are applied here to the tasks already loaded. The page
 * around the list stays in place while loading, and NoTasks decides what stands where the tasks
 * would be.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import {
  type CatalogueTask,
  readTaskCatalogue,
  type TaskCatalogue,
} from '@/member-frame/data/taskCatalogue';
import { TIER_CODES, TIERS } from '@/member-frame/data/tasks/tiers';
import {
  Button,
  Card,
  Chip,
  EmptyState,
  ErrorState,
  Heading,
  LoadingState,
  SearchField,
} from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { type AsyncState, useAsync, useDebounced } from '@/member-frame/kit/useAsync';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';
import { bp, space } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { AppDownload } from './landing/AppDownload';
import { Brand, Footer, SellingPoints } from './landing/Frame';
import { LandingTask } from './landing/LandingTask';
import { TIER_TERMS } from './landing/tiers';

/**
 * Each text has at least MIN_QUERY_LENGTH letters, so pressing its chip passes the length test in
 * searchFor and starts a search. A shorter one would fill the field without searching.
 */
const POPULAR_SEARCHES = ['Data entry', 'Writing', 'Video editing', 'Support', 'Onsite'];
/** The shortest text to search for: shorter ones find too much. */
const MIN_QUERY_LENGTH = 3;

/**
 * The names must be keys of NO_FILTERS, since FilterColumn uses them to read and set the filters.
 * Each option is a pair of value and label, and the empty value in each group means no
 * restriction, so that chip is the selected one at the start.
 */
const FILTER_GROUPS = [
  {
    name: 'tier',
    title: 'Tier',
    options: [['', 'All tiers'], ...TIER_CODES.map((code) => [code, TIERS[code].name])],
  },
  {
    name: 'format',
    title: 'Format',
    options: [
      ['', 'Tasks and jobs'],
      ['task', 'Tasks — one-off'],
      ['job', 'Jobs — recurring'],
    ],
  },
  {
    name: 'location',
    title: 'Location',
    options: [
      ['', 'Anywhere'],
      ['remote', 'Remote'],
      ['hybrid', 'Hybrid'],
      ['onsite', 'Onsite'],
    ],
  },
] as const;

/**
 * An empty string means that the filter is off. Resetting puts this object back, and the keys of
 * Filters come from it, so a new filter group needs an entry here too.
 */
const NO_FILTERS = { tier: '', format: '', location: '' };

type Filters = typeof NO_FILTERS;

/**
 * Sorts tasks into the two values of the format filter: a payType of "hourly" or "retainer" gives
 * "job", and any other value gives "task".
 */
const formatOf = ({ payType }: CatalogueTask) =>
  ['hourly', 'retainer'].includes(payType) ? 'job' : 'task';

/**
 * The tier is left out on purpose of this check because it is already part of the request. A
 * filter that is off lets each task pass: with format "job" and location "", an hourly task
 * matches wherever it is.
 */
const isMatch = (task: CatalogueTask, { format, location }: Filters): boolean =>
  (!format || formatOf(task) === format) && (!location || task.location === location);

/** Returns "200+" for a total from 200 to 299, and totals up to 100 as they are. */
export const formatRoughly = (total: number): string =>
  total > 100 ? `${Math.floor(total / 100) * 100}+` : `${total}`;

interface LandingProps {
  onNavigate: Navigate;
  onSignUp: () => void;
  onLogin: () => void;
}

/** The task catalogue as visitors of the web site see it. */
export default function LandingScreen({ onNavigate: go, onSignUp, onLogin }: LandingProps) {
  // Decides between one column and two. A width of exactly bp.tablet already counts as wide and
  // brings in the filter column and the selling points.
  const width = usePageWidth();
  const isWide = width >= bp.tablet;
  const [filters, setFilters] = useState(NO_FILTERS);
  // The text in the field and the text to search for are kept apart, so that the field can show
  // one or two letters that are not searched for yet.
  const [typedText, setTypedText] = useState('');
  const [search, setSearch] = useState('');
  const query = useDebounced(search);
  // The function reads load when it runs, not when it is created, so it must run after this
  // statement has finished. That gives it the catalogue from the render it belongs to.
  const load: AsyncState<TaskCatalogue> = useAsync(
    () =>
      readTaskCatalogue(filters.tier, query, load.data).catch((error: unknown) => {
        // When a later read fails, the catalogue already loaded stands in for the answer and the
        // visitor keeps a list. The error gets through while nothing has been loaded, and NoTasks
        // then offers a retry.
        if (load.data) return load.data;
        throw error;
      }),
    [filters.tier, query],
  );
  // Before the first answer, the page works with no tasks, a total of 0 and no counts, so the code
  // below needs no checks for missing data.
  const { tasks, total, counts } = load.data ?? EMPTY_CATALOGUE;
  // Runs on each render, so a change of format or location shows at once and without a request. If
  // 40 tasks are loaded, 12 of them pass and the total is 240, the line above the list reads
  // "Showing 12 of 240 tasks"; with a total of 0, the number loaded takes its place.
  const matches = tasks.filter((task) => isMatch(task, filters));

  // Updates the field for each text, but the search just for an empty text or one of three letters
  // or more. Typing "wri" searches; going back to "wr" changes the field and leaves the search at
  // "wri"; clearing the field ends the search.
  const searchFor = (text: string) => {
    setTypedText(text);
    if (text === '' || text.length >= MIN_QUERY_LENGTH) setSearch(text);
  };
  // Choosing the value that is already set turns the filter off: "remote" pressed twice goes from
  // "" to "remote" and back to "". The tier cards and the filter column both come through here, so
  // they behave alike.
  const toggleFilter = (name: keyof Filters, value: string) =>
    setFilters({ ...filters, [name]: filters[name] === value ? '' : value });
  // Clears the text through searchFor, so that the field and the search empty together. Setting
  // one of them alone would leave the field and the results in disagreement.
  const resetFilters = () => {
    setFilters(NO_FILTERS);
    searchFor('');
  };

  // The list is told that nothing is loading or failing, and it gets no rows during a load. The
  // real state goes to NoTasks instead, so the header with the search field is not swapped for a
  // loading or error page while the visitor types.
  return (
    <MintPage scroll={false}>
      <View style={[styles.page, isWide && styles.columns]}>
        {isWide && (
          <FilterColumn filters={filters} onChoose={toggleFilter} onReset={resetFilters} />
        )}
        <List
          // The rest of the page stays while the tasks load or fail.
          load={{ ...load, loading: false, error: undefined }}
          rows={load.loading ? [] : matches}
          keyOf={({ id }, index) => id || index}
          empty={<NoTasks load={load} onReset={resetFilters} />}
          header={
            <>
              {isWide && <SellingPoints />}
              <Brand onLogin={onLogin} onSignUp={onSignUp} />
              <Text style={styles.small}>Home / Find tasks</Text>
              <Heading level={1} style={[styles.title, isWide && styles.large]}>
                {'Open tasks, matched\u00a0to\nverified skill'}
              </Heading>
              <Text style={styles.text}>
                {`Filter ${load.data ? `${formatRoughly(total)} ` : ''}open tasks by skill, tier, format, pay type, duration and location. Requirements and entry costs are shown before you spend anything.`}
              </Text>
              <SearchField
                value={typedText}
                onChange={searchFor}
                placeholder="Search tasks, skills or domains"
              />
              <View style={styles.chips}>
                <Text style={styles.popular}>Popular:</Text>
                {POPULAR_SEARCHES.map((text) => (
                  <Chip key={text} label={text} onPress={() => searchFor(text)} />
                ))}
              </View>
              <TierCards
                selectedTier={filters.tier}
                counts={counts}
                isWide={isWide}
                onChoose={(code) => toggleFilter('tier', code)}
              />
              <LiveRegionText style={styles.results}>
                {load.data && `Showing ${matches.length} of ${total || tasks.length} tasks`}
              </LiveRegionText>
            </>
          }
          footer={
            <>
              <Card style={styles.prompt}>
                <Text style={styles.tierName}>Nothing here you can apply to yet?</Text>
                <Text style={styles.text}>
                  Test a round in your domain to bank the diamonds, then sit the assessment that
                  unlocks the tier above.
                </Text>
                <Button title="Start testing" onPress={onSignUp} />
                <Button
                  title="How badges work"
                  variant="secondary"
                  onPress={() => go('guest-challenge')}
                />
              </Card>
              <AppDownload />
              <Footer />
            </>
          }
        >
          {(task) => <LandingTask task={task} isWide={isWide} onLogin={onLogin} />}
        </List>
      </View>
    </MintPage>
  );
}

/** Shown instead of the tasks. */
function NoTasks({ load, onReset }: { load: AsyncState<TaskCatalogue>; onReset: () => void }) {
  // Loading comes first, then failure. The last case is a finished load in which no task passed
  // the filters, and there a reset is the useful way out.
  if (load.loading) return <LoadingState />;
  if (load.error) return <ErrorState code={load.error} onRetry={load.reload} />;
  return (
    <EmptyState
      title="No tasks match those filters"
      hint="Widen the tier or clear the search — the catalogue changes daily."
      action={<Button title="Reset filters" onPress={onReset} />}
    />
  );
}

/**
 * The selected tier is an empty string when none is chosen, which matches no code, so no card is
 * highlighted.
 */
interface TierCardsProps {
  selectedTier: string;
  counts: TaskCatalogue['counts'];
  isWide: boolean;
  onChoose: (code: string) => void;
}

/**
 * Shows one card for each tier, in the order of TIER_CODES. The cards act as a filter too:
 * pressing the highlighted one calls onChoose with the same code, which the screen turns into no
 * tier.
 */
function TierCards({ selectedTier, counts, isWide, onChoose }: TierCardsProps) {
  return (
    <View style={styles.tiers}>
      {TIER_CODES.map((code) => {
        // Each code in TIER_CODES needs an entry in TIER_TERMS, or reading its pay and entry would
        // fail here.
        const { pay, entry, ink } = TIER_TERMS[code];
        // A count is shown when the catalogue has one for the code. The test is against undefined,
        // so a tier with 0 tasks still shows its 0, while a tier without a count shows just name
        // and code.
        return (
          <Card
            key={code}
            tone={code === selectedTier ? 'good' : undefined}
            onPress={() => onChoose(code)}
            style={[styles.tier, isWide && styles.equal]}
          >
            <Text style={[styles.tierName, { color: ink }]}>
              {`${TIERS[code].name} · ${code}`}
              {counts[code] !== undefined && `   ${counts[code]}`}
            </Text>
            <Text style={styles.small}>{`${pay} · ${entry} entry`}</Text>
          </Card>
        );
      })}
    </View>
  );
}

/**
 * Stands below the components that use it, which works because they read it when they render,
 * after the module has run to its end.
 */
const EMPTY_CATALOGUE: TaskCatalogue = { tasks: [], total: 0, counts: {} };

interface FilterColumnProps {
  filters: Filters;
  onChoose: (name: keyof Filters, value: string) => void;
  onReset: () => void;
}

/**
 * Holds no state: a chip is selected when the screen's filters hold its value, so a tier chosen on
 * a card is marked here as well.
 */
function FilterColumn({ filters, onChoose, onReset }: FilterColumnProps) {
  return (
    <View style={styles.filters}>
      <Text style={styles.tierName}>Filters</Text>
      <Button title="Reset" variant="secondary" onPress={onReset} />
      {FILTER_GROUPS.map(({ name, title, options }) => (
        <View key={name} style={styles.group}>
          <Text style={styles.small}>{title}</Text>
          <View style={styles.chips}>
            {options.map(([value = '', label = '']) => (
              <Chip
                key={value}
                label={label}
                selected={filters[name] === value}
                onPress={() => onChoose(name, value)}
              />
            ))}
          </View>
        </View>
      ))}
      <Text style={styles.small}>
        Filters apply instantly. Badge-locked tasks stay visible so you can see what the next
        assessment unlocks.
      </Text>
    </View>
  );
}

/**
 * On wide pages, "equal" comes after "tier" and sets the basis from 160 to 0, so the cards share
 * one row in equal parts. On narrow pages the basis of 160 makes them wrap instead.
 */
const styles = StyleSheet.create({
  small: { fontSize: 13, lineHeight: 19, color: colors.text2 },
  title: { marginVertical: 8, fontSize: 26, fontWeight: '800', color: colors.text1 },
  large: { fontSize: 40 },
  text: { marginBottom: space.md, fontSize: 15, lineHeight: 22, color: colors.text2 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', marginTop: space.md },
  popular: { marginRight: 8, marginBottom: 8, fontSize: 14, color: colors.text2 },
  tiers: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginVertical: space.md },
  tier: { flexGrow: 1, flexShrink: 1, flexBasis: 160, marginBottom: 0 },
  equal: { flexBasis: 0 },
  tierName: { fontSize: 15, fontWeight: '800', color: colors.text1 },
  page: { flex: 1 },
  columns: { flexDirection: 'row', gap: space.xl },
  filters: { width: 280, gap: space.md },
  group: { gap: 2 },
  results: { marginBottom: space.md, fontSize: 14, fontWeight: '600', color: colors.text2 },
  prompt: { gap: 10 },
});
