import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { listCities } from '../../member-frame/data/cities';
import { listInterests } from '../../member-frame/data/interests';
import { findPeople, type PeopleFilters } from '../../member-frame/data/people';
import { Button, Row, Screen } from '../../member-frame/kit';
import { FieldSheet } from '../../member-frame/kit/FieldSheet';
import { useAsync, useDebounced } from '../../member-frame/kit/useAsync';
import { Touch } from '../../platform/Touch';
import { meStore } from '../../services/me';
import { c } from '../../theme/tokens';
import { pluralize } from '../../utils/pluralize';
import type { ScreenProps } from '../../utils/routes';
import { useStore } from '../../utils/store';
import { AgeCard, CommunityCard, GenderCard, InterestsCard, PlaceCard } from './filters/cards';
import { AT_FIRST, type Choice, filtersOf, placeField } from './filters/choice';

/** Sets the filters for the search for people, and shows how many people match. */
export default function CommunityFilters(props: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const { onNavigate: go, onBack } = props;
  const [choice, setChoice] = useState(AT_FIRST);
  const [choosingPlace, setChoosingPlace] = useState(false);
  const home = useStore(meStore, (me) => me?.city ?? '');
  const cities = useAsync(listCities, []);
  const interests = useAsync(listInterests, []);
  const change = (part: Partial<Choice>) => setChoice({ ...choice, ...part });
  const reset = () => setChoice(AT_FIRST);

  const filters = filtersOf(choice, home);
  const query = JSON.stringify(filters);
  const sentQuery = useDebounced(query, 250);
  const count = useAsync(
    () => findPeople({ ...(JSON.parse(sentQuery) as PeopleFilters), limit: 1 }),
    [sentQuery],
  );
  const isCounting = count.loading || sentQuery !== query;
  const total = count.error ? undefined : count.data?.total;
  const people = total === undefined ? 'people' : pluralize(total, 'person', 'people');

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
            title={isCounting ? 'Counting…' : `Show ${people}`}
            accessibilityLabel={`Show ${people}`}
            onPress={() => go('community-search', { filters: { ...filters } })}
            style={styles.show}
          />
        </Row>
      }
    >
      <PlaceCard
        choice={choice}
        home={home}
        change={change}
        onChoosePlace={() => setChoosingPlace(true)}
      />
      <AgeCard ages={choice.ages} onChange={(ages) => change({ ages })} />
      <GenderCard gender={choice.gender} onChange={(gender) => change({ gender })} />
      <InterestsCard choice={choice} change={change} load={interests} />
      <CommunityCard choice={choice} change={change} />
      <FieldSheet
        field={choosingPlace ? placeField(choice, home, cities.data ?? []) : undefined}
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
