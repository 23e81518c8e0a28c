/*
 * Fills the world with invented members whose details are derived from a running number, so the
 * same size gives the same names, cities and interests.
 */
import { openAccount } from '@/local-server/areas/accounts';
import type { World } from '@/local-server/kernel/world';
import { number } from '@/utils/json';
import { profileOf } from './members';

const FIRST_NAMES =
  'Amani Baraka Chebet Daudi Esther Farida Gitonga Halima Imani Juma Kamau Leila'.split(' ');
const LAST_NAMES =
  'Achieng Barasa Cherono Githinji Hassan Kiplagat Maina Njoroge Omondi Wafula'.split(' ');
const CITIES = ['Nairobi', 'Mombasa', 'Kisumu', 'Nakuru', 'Eldoret', 'Thika', 'Malindi'];

/**
 * Starts again at the beginning when the index passes the end. The list must not be empty, because
 * the cast would hide the missing value.
 */
const pick = <T>(choices: readonly T[], index: number): T => choices[index % choices.length] as T;

/** Adds many members, to test the app with a full directory. */
export function addCrowd(world: World, size: unknown): void {
  const year = new Date(world.now()).getUTCFullYear();
  const { interests } = world.state.people;
  // More than 20,000 is cut down, and zero or less adds nobody.
  const count = Math.min(number(size), 20_000);
  for (let index = 0; index < count; index += 1) {
    // The last name changes after every 12 members, so names repeat from index 120. The index in
    // the username keeps usernames apart.
    const lastName = pick(LAST_NAMES, Math.floor(index / FIRST_NAMES.length));
    const name = `${pick(FIRST_NAMES, index)} ${lastName}`;
    const { id } = openAccount(world, {
      name,
      username: `${name.toLowerCase().replace(' ', '_')}_${index}`,
      city: pick(CITIES, index * 3),
      verified: index % 4 === 0,
      avatar: index % 3 ? '' : `/media/person-${pick([101, 102, 103, 104, 106, 107], index)}.webp`,
    });
    Object.assign(profileOf(world, id), {
      gender: pick(['female', 'male'], index),
      dob: `${year - 18 - (index % 50)}-01-01`,
      interests: [0, 3, 7].map((step) => pick(interests, index + step).label),
    });
  }
}
