import { useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { type CommunityCity, community, type PeopleFilters } from '../../api/community';
import { Button, Row, Screen } from '../../member-frame/kit';
import { FieldSheet, type SheetField } from '../../member-frame/kit/FieldSheet';
import { useAsync, useDebounced } from '../../member-frame/kit/useAsync';
import { Icon } from '../../platform/Icon';
import { Touch } from '../../platform/Touch';
import { meStore } from '../../services/me';
import { c, radius } from '../../theme/tokens';
import type { ScreenProps } from '../../utils/routes';
import { useStore } from '../../utils/store';
import { AgeRange } from './filters/AgeRange';
import type { Ages } from './filters/ages';
import { Card, Opt, Options } from './filters/parts';

const GENDERS = [
  ['All', ''],
  ['Women', 'female'],
  ['Men', 'male'],
  ['Non-binary', 'other'],
  ['Prefer not to say', 'prefer_not'],
] as const;

interface Choice {
  nearMe: boolean;
  ages: Ages;
  gender: string;
  /** Labels, in the order in which they were picked. */
  interests: readonly string[];
  verified: boolean;
  attending: boolean;
  /** A city, or "". */
  place: string;
}

const AT_FIRST: Choice = {
  nearMe: true,
  ages: [18, 40],
  gender: '',
  interests: [],
  verified: false,
  attending: false,
  place: '',
};

/** Narrows down whom the people search finds, and says at once how many are left. */
export default function CommunityFilters(props: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const { onNavigate: go, onBack } = props;
  const [choice, setChoice] = useState(AT_FIRST);
  const [choosingPlace, setChoosingPlace] = useState(false);
  const home = useStore(meStore, (me) => me?.city ?? '');
  const cities = useAsync(community.listCities, []);
  const interests = useAsync(community.listInterests, []);
  const { nearMe, ages, gender, verified, attending, place } = choice;
  const change = (part: Partial<Choice>) => setChoice({ ...choice, ...part });
  const reset = () => setChoice(AT_FIRST);

  const filters = filtersOf(choice, home);
  const wanted = JSON.stringify(filters);
  const settled = useDebounced(wanted, 250);
  const count = useAsync(
    () => community.listPeople({ ...(JSON.parse(settled) as PeopleFilters), limit: 1 }),
    [settled],
  );
  const counting = count.loading || settled !== wanted;
  const total = count.error ? 0 : (count.data?.total ?? 0);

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
            title={counting ? 'Counting…' : `Show ${total === 1 ? '1 person' : `${total} people`}`}
            accessibilityLabel={`Show ${total} people`}
            onPress={() => go('community-search', { filters: { ...filters } })}
            style={styles.show}
          />
        </Row>
      }
    >
      <Card
        icon="location-outline"
        title="Location"
        sub="Find people near you or anywhere"
        right={<Icon name="chevron-down" size={18} color={c.muted} />}
      >
        <Options label="Location">
          <Opt
            label="Near me"
            icon="navigate-outline"
            on={nearMe}
            onPress={() => change({ nearMe: true })}
          />
          <Opt
            label="Anywhere"
            icon="globe-outline"
            on={!nearMe}
            onPress={() => change({ nearMe: false })}
          />
        </Options>
        <Pressable
          role="button"
          aria-label="Change location"
          onPress={() => setChoosingPlace(true)}
          style={({ pressed }) => [styles.place, pressed && styles.pressed]}
        >
          <Icon name="location" size={17} color={c.green} />
          <Text numberOfLines={1} style={styles.placeName}>
            {place || (nearMe && home) || 'Anywhere'}
          </Text>
          <Icon name="chevron-forward" size={17} color={c.muted} />
        </Pressable>
      </Card>

      <Card
        icon="calendar-outline"
        title="Age range"
        right={
          <Row>
            <Text style={styles.ages}>{ages.join(' – ')}</Text>
            <Icon name="chevron-forward" size={17} color={c.muted} />
          </Row>
        }
      >
        <AgeRange ages={ages} onChange={(moved) => change({ ages: moved })} />
      </Card>

      <Card icon="person-outline" title="Gender">
        <Options label="Gender">
          {GENDERS.map(([label, value]) => (
            <Opt
              key={label}
              label={label}
              solid
              on={value === gender}
              onPress={() => change({ gender: value })}
            />
          ))}
        </Options>
      </Card>

      <Card icon="heart-outline" title="Interests">
        <Options>
          {(interests.data ?? []).map(({ id, label }) => (
            <Opt
              key={id}
              label={label}
              many
              on={choice.interests.includes(label)}
              onPress={() => change({ interests: toggled(choice.interests, label) })}
            />
          ))}
        </Options>
        {!interests.loading && !interests.data?.length && (
          <Text style={styles.missing}>Interests could not be loaded.</Text>
        )}
      </Card>

      <Card
        icon="people-outline"
        title="Community"
        sub="Narrow to members who have done something, not just signed up."
      >
        <Options>
          <Opt
            label="Verified members"
            icon="shield-checkmark-outline"
            many
            on={verified}
            onPress={() => change({ verified: !verified })}
          />
          <Opt
            label="Attending events"
            icon="calendar-outline"
            many
            on={attending}
            onPress={() => change({ attending: !attending })}
          />
        </Options>
      </Card>

      <FieldSheet
        field={choosingPlace ? placeField(choice, home, cities.data ?? []) : undefined}
        onClose={() => setChoosingPlace(false)}
        onSave={(_, city) => change({ place: city })}
      />
    </Screen>
  );
}

/** Only what narrows the search: the service takes an empty field for a wish. */
function filtersOf(choice: Choice, home: string): PeopleFilters {
  const { nearMe, ages, gender, interests, verified, attending, place } = choice;
  const city = place || (nearMe ? home : '');
  return {
    ...(interests.length > 0 && { interests: [...interests] }),
    ...(gender && { gender }),
    ...(verified && { verified }),
    ...(attending && { attending_events: attending }),
    ...(city && { city }),
    age_min: ages[0],
    age_max: ages[1],
  };
}

const toggled = (picked: readonly string[], label: string): string[] =>
  picked.includes(label) ? picked.filter((other) => other !== label) : [...picked, label];

function placeField({ nearMe, place }: Choice, home: string, cities: CommunityCity[]): SheetField {
  return {
    key: 'place',
    label: 'Location',
    value: place,
    hint: 'Only cities with members are listed — anywhere else would return nobody.',
    options: [
      { value: '', label: nearMe && home ? `Near me (${home})` : 'Anywhere' },
      ...cities.map(({ city, members = 0 }) => ({
        value: city,
        label: `${city} · ${members} ${members === 1 ? 'member' : 'members'}`,
      })),
    ],
  };
}

const styles = StyleSheet.create({
  reset: { paddingVertical: 6, fontSize: 14, fontWeight: '700', color: c.green },
  foot: { gap: 10 },
  clear: { flex: 1 },
  show: { flex: 2 },
  place: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 48,
    paddingHorizontal: 14,
    borderRadius: radius.md,
    backgroundColor: c.surface2,
  },
  pressed: { opacity: 0.8 },
  placeName: { flex: 1, fontSize: 15, fontWeight: '600', color: c.text },
  ages: { fontSize: 15, fontWeight: '700', color: c.greenDark },
  missing: { fontSize: 13, color: c.muted },
});
