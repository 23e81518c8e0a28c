/*
 * Lets the member put together filters for people and previews the size of the result. The cards
 * and the place sheet all edit one Choice, which filtersOf turns into search filters on each
 * render. Those filters take two ways: after a pause they are used to count matches, and on Show
 * they go to the search page. Because Show sends the current filters, it needn't wait for the
 * count.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { listCities } from '@/member-frame/data/cities';
import { listInterests } from '@/member-frame/data/interests';
import { findPeople, type PeopleFilters } from '@/member-frame/data/people';
import { Button, Row, Screen } from '@/member-frame/kit';
import { FieldSheet } from '@/member-frame/kit/FieldSheet';
import { useAsync, useDebounced } from '@/member-frame/kit/useAsync';
import { Touch } from '@/platform/Touch';
import { meStore } from '@/services/me';
import { c } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { AgeCard, CommunityCard, GenderCard, InterestsCard, PlaceCard } from './filters/cards';
import { type Choice, filtersOf, INITIAL_CHOICE, placeField } from './filters/choice';

/** Sets the filters for the search for people, and shows how many people match. */
export default function CommunityFilters(props: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const { onNavigate: go, onBack } = props;
  const [choice, setChoice] = useState(INITIAL_CHOICE);
  // The sheet is open exactly while this is true, because it gets a field only then.
  const [isChoosingPlace, setChoosingPlace] = useState(false);
  const homeCity = useStore(meStore, (me) => me?.city ?? '');
  const cities = useAsync(listCities, []);
  const interests = useAsync(listInterests, []);
  // Starts from the choice of this render. Fields that change together must go into one call, or
  // the second call would undo the first.
  const change = (part: Partial<Choice>) => setChoice({ ...choice, ...part });
  const reset = () => setChoice(INITIAL_CHOICE);

  const filters = filtersOf(choice, homeCity);
  // As text, the filters compare by value, so a render that leaves them unchanged doesn't start
  // another count. Keys that are undefined are dropped.
  const query = JSON.stringify(filters);
  const settledQuery = useDebounced(query, 250);
  const count = useAsync(
    () => findPeople({ ...(JSON.parse(settledQuery) as PeopleFilters), limit: 1 }),
    [settledQuery],
  );
  // The second test covers the wait of 250 ms, when the filters have changed but the request for
  // them hasn't started yet.
  const isCounting = count.loading || settledQuery !== query;
  // After an error or before the first result there is no number, and the button just says people.
  // A total of zero is still shown as a number.
  const total = count.error ? undefined : count.data?.total;
  const peopleText = total === undefined ? 'people' : pluralize(total, 'person', 'people');

  return (
    <Screen
      title="Filters"
      sub="Find the right people in the Brivano community."
      onBack={onBack}
      right={
        <Touch role="button" aria-label="Reset all filters" hitSlop={12} onPress={reset}>
          <Text style={styles.reset}>Reset all</Text>
        </Touch>
      }
      footer={
        <Row style={styles.foot}>
          <Button
            title="Clear"
            accessibilityLabel="Clear filters"
            variant="secondary"
            onPress={reset}
            style={styles.clear}
          />
          <Button
            title={isCounting ? 'Counting…' : `Show ${peopleText}`}
            accessibilityLabel={`Show ${peopleText}`}
            onPress={() => go('community-search', { filters: { ...filters } })}
            style={styles.show}
          />
        </Row>
      }
    >
      <PlaceCard
        choice={choice}
        homeCity={homeCity}
        change={change}
        onChoosePlace={() => setChoosingPlace(true)}
      />
      <AgeCard ages={choice.ages} onChange={(ages) => change({ ages })} />
      <GenderCard gender={choice.gender} onChange={(gender) => change({ gender })} />
      <InterestsCard choice={choice} change={change} load={interests} />
      <CommunityCard choice={choice} change={change} />
      <FieldSheet
        field={isChoosingPlace ? placeField(choice, homeCity, cities.data ?? []) : undefined}
        onClose={() => setChoosingPlace(false)}
        onSave={(_, city) => change({ place: city })}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  reset: { paddingVertical: 6, fontSize: 14, fontWeight: '700', color: c.green },
  foot: { gap: 10 },
  clear: { flex: 1 },
  show: { flex: 2 },
});
