/*
 * Renders the cards with which a member narrows down a list of people. None of them keeps state:
 * each shows the values it is given and reports a press through a callback, so a card looks
 * different only after the caller passes new values. The place, interests and community cards
 * receive the whole `Choice` and report just the fields that change, while the age and gender
 * cards receive one value and report its replacement.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import type { CommunityInterest } from '@/member-frame/data/interests';
import { Row } from '@/member-frame/kit';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { c, radius } from '@/theme/tokens';
import { toggleItem } from '@/utils/toggleItem';
import { AgeRange } from './AgeRange';
import type { Ages } from './ages';
import type { Choice } from './choice';
import { Card, FilterOption, Options } from './parts';

/** The cards of the filters page, from top to bottom. */

interface CardProps {
  choice: Choice;
  /**
   * Gets only the changed fields, so the caller has to merge them into the current choice instead
   * of replacing it.
   */
  change: (part: Partial<Choice>) => void;
}

interface PlaceCardProps extends CardProps {
  /** The member's own city. Empty if it is unknown. */
  homeCity: string;
  /**
   * Runs when the row with the current place is pressed. The card doesn't set `place` itself.
   */
  onChoosePlace: () => void;
}

/**
 * The row at the bottom shows the chosen place first, then the home city if "Near me" is on, and
 * otherwise "Anywhere". `filtersOf` picks the city in the same order, so the row names the city
 * that is searched. Change both together.
 */
export function PlaceCard({ choice, change, homeCity, onChoosePlace }: PlaceCardProps) {
  const { nearMe, place } = choice;
  return (
    <Card
      icon="location-outline"
      title="Location"
      sub="Find people near you or anywhere"
      right={<Icon name="chevron-down" size={18} color={c.muted} />}
    >
      <Options label="Location">
        <FilterOption
          label="Near me"
          icon="navigate-outline"
          isOn={nearMe}
          onPress={() => change({ nearMe: true })}
        />
        <FilterOption
          label="Anywhere"
          icon="globe-outline"
          isOn={!nearMe}
          onPress={() => change({ nearMe: false })}
        />
      </Options>
      <Pressable
        role="button"
        aria-label="Change location"
        onPress={onChoosePlace}
        style={({ pressed }) => [styles.place, pressed && styles.pressed]}
      >
        <Icon name="location" size={17} color={c.green} />
        <Text numberOfLines={1} style={styles.placeName}>
          {place || (nearMe && homeCity) || 'Anywhere'}
        </Text>
        <Icon name="chevron-forward" size={17} color={c.muted} />
      </Pressable>
    </Card>
  );
}

/**
 * The text in the title row, such as "18 – 40", and the track below are drawn from the same
 * `ages`, so they can't disagree.
 */
export function AgeCard({ ages, onChange }: { ages: Ages; onChange: (ages: Ages) => void }) {
  return (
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
      <AgeRange ages={ages} onChange={onChange} />
    </Card>
  );
}

/**
 * Each pair holds the label on the screen and the value that is stored in the choice. `filtersOf`
 * passes that value on as the `gender` filter, so a label can be reworded freely as long as it
 * stays unique, but a value can't.
 */
const GENDERS = [
  ['All', ''],
  ['Women', 'female'],
  ['Men', 'male'],
  ['Non-binary', 'other'],
  ['Prefer not to say', 'prefer_not'],
] as const;

interface GenderCardProps {
  gender: string;
  onChange: (gender: string) => void;
}

/**
 * An option is on if its value equals `gender`, so at most one is on, and a value that is not in
 * the list leaves them all off. Pressing the selected option reports the same value again instead
 * of clearing it.
 */
export function GenderCard({ gender, onChange }: GenderCardProps) {
  return (
    <Card icon="person-outline" title="Gender">
      <Options label="Gender">
        {GENDERS.map(([label, value]) => (
          <FilterOption
            key={label}
            label={label}
            isSolid
            isOn={value === gender}
            onPress={() => onChange(value)}
          />
        ))}
      </Options>
    </Card>
  );
}

/**
 * Interests are compared and stored by label, because `Choice.interests` holds labels; the id
 * serves only as the React key. While the first load runs there are no options and no message. The
 * message appears once loading has ended without a single interest to show.
 */
export function InterestsCard({
  choice,
  change,
  load,
}: CardProps & { load: AsyncState<CommunityInterest[]> }) {
  return (
    <Card icon="heart-outline" title="Interests">
      <Options>
        {(load.data ?? []).map(({ id, label }) => (
          <FilterOption
            key={id}
            label={label}
            multiple
            isOn={choice.interests.includes(label)}
            onPress={() => change({ interests: toggleItem(choice.interests, label) })}
          />
        ))}
      </Options>
      {!load.loading && !load.data?.length && (
        <Text style={styles.missing}>Interests could not be loaded.</Text>
      )}
    </Card>
  );
}

/**
 * The two options are independent of each other, and each press reports the opposite of the
 * current value. `filtersOf` leaves out the ones that are off, so switching one off removes the
 * filter rather than asking for unverified members.
 */
export function CommunityCard({ choice: { verified, attending }, change }: CardProps) {
  return (
    <Card
      icon="people-outline"
      title="Community"
      sub="Narrow to members who have done something, not just signed up."
    >
      <Options>
        <FilterOption
          label="Verified members"
          icon="shield-checkmark-outline"
          multiple
          isOn={verified}
          onPress={() => change({ verified: !verified })}
        />
        <FilterOption
          label="Attending events"
          icon="calendar-outline"
          multiple
          isOn={attending}
          onPress={() => change({ attending: !attending })}
        />
      </Options>
    </Card>
  );
}

const styles = StyleSheet.create({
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
