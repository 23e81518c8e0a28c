/*
 * Builds the people that a new world starts with: the interests to choose from, a profile for each
 * row of a table, and who follows whom. `seedPeople` turns the short rows into full profiles and
 * derives the remaining fields from the user id, without chance, so the same year gives the same
 * people. Rows, photos and follows are joined only by user id, and interests by their label.
 * Accounts without a row get an empty profile from `profileOf` when it is first needed.
 */
import type { State } from '@/local-server/kernel/world';
import type { Interest, Profile } from './state';

/**
 * An interest's id is its position, starting at 1, so a new one in the middle shifts the ids after
 * it. Profiles refer to the label instead, which must be spelled the same in the rows.
 */
const INTERESTS: [label: string, emoji: string, tint: string][] = [
  ['Hiking', '🥾', 'tintGreen'],
  ['Football', '⚽', 'tintBlue'],
  ['Music', '🎶', 'tintPurple'],
  ['Cooking', '🍲', 'tintAmber'],
  ['Business', '💼', 'tintGrey'],
  ['Board games', '🎲', 'tintPink'],
  ['Travel', '🧳', 'tintBlue'],
  ['Fashion', '👗', 'tintPink'],
  ['Farming', '🌱', 'tintGreen'],
  ['Tech', '💻', 'tintGrey'],
  ['Fitness', '🏃', 'tintOrange'],
  ['Books', '📚', 'tintAmber'],
  ['Film', '🎬', 'tintPurple'],
  ['Volunteering', '🤝', 'tintGreen'],
];

/**
 * The interests are labels separated by commas without spaces, as they are split but not trimmed:
 * "Hiking,Board games" gives "Hiking" and "Board games".
 */
type Row = [
  id: number,
  gender: 'female' | 'male',
  age: number,
  work: string,
  bio: string,
  interests: string,
];

/** Starting with the ids of their accounts. */
const PEOPLE: Row[] = [
  [
    11,
    'female',
    28,
    'Shop assistant',
    'Good food, long walks and a bargain.',
    'Hiking,Cooking,Board games',
  ],
  [
    12,
    'male',
    30,
    'Photographer',
    'I take the pictures, so I am never in them.',
    'Music,Travel,Film',
  ],
  [14, 'male', 41, 'Restaurant owner', 'Come hungry.', 'Business,Cooking'],
  [15, 'female', 37, 'Operations manager', 'Always looking for careful people.', 'Business,Books'],
  [101, 'female', 27, 'Nurse', 'Up before the sun, on a trail by eight.', 'Hiking,Fitness,Books'],
  [102, 'female', 31, 'Tailor', 'I sew, I swim, I talk too much.', 'Fashion,Travel,Cooking'],
  [
    103,
    'male',
    29,
    'Electrician',
    'Sunday league goalkeeper. Do not ask about last season.',
    'Football,Music,Tech',
  ],
  [
    104,
    'female',
    24,
    'Student',
    'Agronomy student with forty tomato plants.',
    'Farming,Volunteering,Fitness',
  ],
  [105, 'male', 35, 'Teacher', 'Chess club on Thursdays. Beginners welcome.', 'Board games,Books'],
  [
    106,
    'female',
    42,
    'Shop owner',
    'Fish by the lake and good company.',
    'Business,Cooking,Volunteering',
  ],
  [107, 'male', 26, 'Graphic designer', 'Posters by day, guitar by night.', 'Music,Film,Tech'],
  [
    108,
    'female',
    38,
    'Accountant',
    'Numbers all week, hills at the weekend.',
    'Hiking,Business,Travel',
  ],
  [109, 'male', 30, 'Rider', 'I know every short cut in this town.', 'Football,Travel,Business'],
  [110, 'female', 22, 'Student', 'Looking for people to see films with.', 'Film,Books,Fashion'],
  [111, 'male', 47, 'Coffee farmer', 'Third generation on the same slope.', 'Farming,Business'],
  [
    112,
    'female',
    28,
    'Software developer',
    'Code, coffee, and board games until late.',
    'Tech,Board games,Fitness',
  ],
  [113, 'male', 33, 'Chef', 'Ask me about tilapia.', 'Cooking,Music,Football'],
  [
    114,
    'female',
    36,
    'Event planner',
    'If there is a list, I wrote it.',
    'Travel,Music,Volunteering',
  ],
  [115, 'male', 25, 'Mechanic', 'Bikes, engines and long roads.', 'Travel,Tech,Fitness'],
  [
    116,
    'female',
    33,
    'Swimming coach',
    'Teaching adults to swim is the best job there is.',
    'Fitness,Travel,Volunteering',
  ],
];

/** Drawn pictures, used as the members' photos. The first is also the cover of their profile. */
const PHOTOS: Record<number, string[]> = {
  11: ['chat-ridge.jpg', 'chat-tilapia.jpg', 'market.webp'],
  12: ['beach.webp', 'music.webp', 'cafe.webp', 'football.webp', 'games.webp'],
  14: ['restaurant.webp', 'beach.webp'],
  15: ['cafe.webp'],
  101: ['hike.webp', 'coffee.webp', 'market.webp'],
  102: ['dress.webp', 'beach.webp', 'fashion.webp', 'market.webp'],
  103: ['football.webp', 'electronics.webp'],
  106: ['market.webp', 'beach.webp'],
  107: ['music.webp', 'games.webp'],
  112: ['games.webp'],
};

/**
 * Takes the time as a parameter so that the ages in the rows stay true in whichever year the world
 * is created.
 */
export function seedPeople(now: number): State['people'] {
  const interests = INTERESTS.map(([label, emoji, tint], index): Interest => {
    return { id: index + 1, label, emoji, tint };
  });
  // Birthdays fall on 1 to 8 January, so `ageOf` gives the age of the row for nearly the whole
  // year. In 2030, member 11 gets 2030 - 28 = 2002 and day 11 % 8 + 1 = 4: they are 27 until 3
  // January and 28 from the 4th. The remainder is at most 7, so the day needs just one digit after
  // the 0.
  const year = new Date(now).getUTCFullYear();
  const profiles = PEOPLE.map((row): [number, Profile] => {
    const [userId, gender, age, work, bio, interestNames] = row;
    // Only ids above 100 can seem online, except those with remainder 1 when divided by 4: 102
    // does, 101 and 105 don't. For members 11 and 12, the status therefore depends on
    // `world.isOnline`.
    const profile: Profile = {
      gender,
      dob: `${year - age}-01-0${(userId % 8) + 1}`,
      work,
      bio,
      interests: interestNames.split(','),
      headline: '',
      education: userId % 2 ? 'University of Nairobi' : 'Kenya Polytechnic',
      goal: 'friends',
      country: 'Kenya',
      showAge: true,
      photos: photosOf(userId),
      views: (userId * 7) % 60,
      online: userId > 100 && userId % 4 !== 1,
      settings: {},
    };
    return [userId, profile];
  });
  // The first member follows the second. Following back needs a pair of its own, but
  // `connectionsOf` counts both directions once: the six pairs with member 11 make four
  // connections.
  const pairs = [
    [11, 12],
    [12, 11],
    [11, 101],
    [101, 11],
    [11, 103],
    [12, 103],
    [12, 107],
    [101, 108],
    [108, 101],
    [103, 109],
    [109, 103],
    [112, 105],
    [105, 112],
    [114, 11],
    [106, 12],
    [113, 12],
    [102, 116],
    [116, 102],
    [101, 112],
    [103, 107],
    [114, 107],
    [12, 113],
  ];
  return {
    interests,
    profiles: Object.fromEntries(profiles),
    follows: pairs.map(([by = 0, who = 0]) => ({ by, who })),
  };
}

/**
 * Ids stay unique while a member has at most ten photos here: member 11 gets 110, 111 and 112, and
 * an eleventh photo would take 120, the first id of member 12. Members who aren't in `PHOTOS` get
 * an empty gallery.
 */
function photosOf(userId: number) {
  const files = PHOTOS[userId] ?? [];
  return files.map((file, index) => ({ id: userId * 10 + index, url: `/media/${file}` }));
}
