import type { CommunityCity } from '@/member-frame/data/cities';
import type { PeopleFilters } from '@/member-frame/data/people';
import type { SheetField } from '@/member-frame/kit/FieldSheet';
import { pluralize } from '@/utils/pluralize';
import type { Ages } from './ages';

/** What the member has chosen on the filters page. */
export interface Choice {
  nearMe: boolean;
  ages: Ages;
  gender: string;
  /** Labels, in the order in which the member chose them. */
  interests: readonly string[];
  verified: boolean;
  attending: boolean;
  /** A city, or empty for none. */
  place: string;
}

export const INITIAL_CHOICE: Choice = {
  nearMe: true,
  ages: [18, 40],
  gender: '',
  interests: [],
  verified: false,
  attending: false,
  place: '',
};

/**
 * Returns only the filters that are set, because the server would also filter by an empty field.
 */
export function filtersOf(choice: Choice, homeCity: string): PeopleFilters {
  const { nearMe, ages, gender, interests, verified, attending, place } = choice;
  const city = place || (nearMe ? homeCity : '');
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

export function placeField(
  { nearMe, place }: Choice,
  homeCity: string,
  cities: CommunityCity[],
): SheetField {
  return {
    key: 'place',
    label: 'Location',
    value: place,
    hint: 'Only cities with members are listed — anywhere else would return nobody.',
    options: [
      { value: '', label: nearMe && homeCity ? `Near me (${homeCity})` : 'Anywhere' },
      ...cities.map(({ city, members }) => ({
        value: city,
        label: `${city} · ${pluralize(members, 'member')}`,
      })),
    ],
  };
}
