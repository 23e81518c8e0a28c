/*
 * Turns fixed tables into sample accounts, profiles, interests and follows. A person's row in
 * `PEOPLE` feeds both an account and a profile, which belong together through the id; people in
 * `KNOWN` get only a profile here. Nothing is random: the same `now` gives the same data, and
 * birth years and joining dates are counted back from it.
 */
import type { Account } from '../areas/accounts';
import { DAY } from '../areas/days';
import type { Interest, PeopleState, Profile } from '../areas/people';

/**
 * The position sets the id, starting at 1, so a new interest belongs at the end; anywhere else it
 * would change the ids of those after it.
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
 * Rows are read by position in both functions below, so a new column has to be added in the same
 * place there. `interests` holds labels from `INTERESTS`, separated by commas without spaces,
 * because the text is split at the comma and not trimmed.
 */
type Row = [
  id: number,
  name: string,
  gender: 'female' | 'male',
  age: number,
  city: string,
  work: string,
  bio: string,
  interests: string,
];

/**
 * The ids have three digits and start above 100. The phone number, the joining date and the online
 * flag are computed from them, and the follows at the end refer to them.
 */
const PEOPLE: Row[] = [
  [
    101,
    'Faith Njeri',
    'female',
    27,
    'Nairobi',
    'Nurse',
    'Up before the sun, on a trail by eight.',
    'Hiking,Fitness,Books',
  ],
  [
    102,
    'Zainab Omar',
    'female',
    31,
    'Mombasa',
    'Tailor',
    'I sew, I swim, I talk too much.',
    'Fashion,Travel,Cooking',
  ],
  [
    103,
    'Kevin Mutua',
    'male',
    29,
    'Nairobi',
    'Electrician',
    'Sunday league goalkeeper. Do not ask about last season.',
    'Football,Music,Tech',
  ],
  [
    104,
    'Grace Chebet',
    'female',
    24,
    'Eldoret',
    'Student',
    'Agronomy student with forty tomato plants.',
    'Farming,Volunteering,Fitness',
  ],
  [
    105,
    'Daniel Kiptoo',
    'male',
    35,
    'Eldoret',
    'Teacher',
    'Chess club on Thursdays. Beginners welcome.',
    'Board games,Books',
  ],
  [
    106,
    'Mary Atieno',
    'female',
    42,
    'Kisumu',
    'Shop owner',
    'Fish by the lake and good company.',
    'Business,Cooking,Volunteering',
  ],
  [
    107,
    'Samuel Wekesa',
    'male',
    26,
    'Nairobi',
    'Graphic designer',
    'Posters by day, guitar by night.',
    'Music,Film,Tech',
  ],
  [
    108,
    'Lucy Wangari',
    'female',
    38,
    'Nakuru',
    'Accountant',
    'Numbers all week, hills at the weekend.',
    'Hiking,Business,Travel',
  ],
  [
    109,
    'Abdi Hassan',
    'male',
    30,
    'Nairobi',
    'Rider',
    'I know every short cut in this town.',
    'Football,Travel,Business',
  ],
  [
    110,
    'Esther Nduta',
    'female',
    22,
    'Thika',
    'Student',
    'Looking for people to see films with.',
    'Film,Books,Fashion',
  ],
  [
    111,
    'Peter Njoroge',
    'male',
    47,
    'Nyeri',
    'Coffee farmer',
    'Third generation on the same slope.',
    'Farming,Business',
  ],
  [
    112,
    'Halima Noor',
    'female',
    28,
    'Nairobi',
    'Software developer',
    'Code, coffee, and board games until late.',
    'Tech,Board games,Fitness',
  ],
  [
    113,
    'Collins Ouma',
    'male',
    33,
    'Kisumu',
    'Chef',
    'Ask me about tilapia.',
    'Cooking,Music,Football',
  ],
  [
    114,
    'Joyce Muthoni',
    'female',
    36,
    'Nairobi',
    'Event planner',
    'If there is a list, I wrote it.',
    'Travel,Music,Volunteering',
  ],
  [
    115,
    'Victor Kimani',
    'male',
    25,
    'Nakuru',
    'Mechanic',
    'Bikes, engines and long roads.',
    'Travel,Tech,Fitness',
  ],
  [
    116,
    'Rehema Juma',
    'female',
    33,
    'Mombasa',
    'Swimming coach',
    'Teaching adults to swim is the best job there is.',
    'Fitness,Travel,Volunteering',
  ],
];

/** Those who have an account for signing in as well. */
const KNOWN: Row[] = [
  [
    11,
    'Wanjiku Kamau',
    'female',
    28,
    'Nairobi',
    'Shop assistant',
    'Good food, long walks and a bargain.',
    'Hiking,Cooking,Board games',
  ],
  [
    12,
    'Brian Otieno',
    'male',
    30,
    'Kisumu',
    'Photographer',
    'I take the pictures, so I am never in them.',
    'Music,Travel,Film',
  ],
  [14, 'Hassan Ali', 'male', 41, 'Mombasa', 'Restaurant owner', 'Come hungry.', 'Business,Cooking'],
  [
    15,
    'Njeri Mwangi',
    'female',
    37,
    'Nairobi',
    'Operations manager',
    'Always looking for careful people.',
    'Business,Books',
  ],
];

/** Faces are drawn for these. */
const WITH_PHOTO = [11, 12, 14, 101, 102, 103, 104, 106, 107, 109, 112, 113];

/**
 * Returns an empty string for people without a picture; 101 gives /media/person-101.jpg.
 */
export const photoOf = (id: number): string =>
  WITH_PHOTO.includes(id) ? `/media/person-${id}.jpg` : '';

/** Members whom others meet; nobody signs in as them. */
export function seedNeighbours(now: number): Account[] {
  return PEOPLE.map(([id, name, , , city]) => {
    // "Faith Njeri" becomes faith_njeri, which also forms the email address. Names must therefore
    // differ, or two accounts would share both.
    const username = name.toLowerCase().replace(/\W+/g, '_');
    // Several values follow from the id, to give some variety. Ids divisible by 3, such as 102,
    // are not verified. Number 101 joined (101 - 80) * 6 = 126 days ago and 116 joined 216 days
    // ago, so an id of 80 or less would not have joined in the past.
    return {
      id,
      email: `${username}@example.com`,
      name,
      username,
      phone: `254711000${id}`,
      password: '',
      mustResetPassword: false,
      emailVerified: true,
      onboarded: true,
      isAdmin: false,
      isSystem: false,
      verified: id % 3 !== 0,
      city,
      avatar: photoOf(id),
      referralCode: `JAMBO${id}`,
      joinedAt: now - (id - 80) * 6 * DAY,
      profile: {},
    };
  });
}

/**
 * Includes the people from `KNOWN`, whose accounts `seedNeighbours` does not create.
 */
export function seedPeople(now: number): PeopleState {
  const interests = INTERESTS.map(([label, emoji, tint], index): Interest => {
    return { id: index + 1, label, emoji, tint };
  });
  // Birth years are counted back from this year, so people keep the ages in the tables whenever
  // the data is seeded.
  const year = new Date(now).getUTCFullYear();
  const profiles = [...KNOWN, ...PEOPLE].map((row): Profile => {
    // Name and city are skipped, because the profile has no field for them; for neighbours they
    // are in the account.
    const [userId, , gender, age, , work, bio, liked] = row;
    // Birthdays fall on 1 to 8 January, so from 8 January on, everybody has the age in the table.
    // For example, 101 % 8 + 1 is 6, and age 27 in 2026 gives 1999-01-06. The remainder also keeps
    // the day to one digit, which the fixed 0 before it needs. Only neighbours can be online: 102
    // is, but 101 is not, as 101 % 4 is 1.
    return {
      userId,
      gender,
      dob: `${year - age}-01-0${(userId % 8) + 1}`,
      work,
      bio,
      interests: liked.split(','),
      headline: '',
      education: userId % 2 ? 'University of Nairobi' : 'Kenya Polytechnic',
      goal: 'friends',
      country: 'Kenya',
      showAge: true,
      photos: [],
      views: (userId * 7) % 60,
      online: userId > 100 && userId % 4 !== 1,
      settings: {},
    };
  });
  // Each pair is a follower and the person followed. Following each other takes two pairs, as for
  // 11 and 12, while 114 follows 11 without being followed back.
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
  // The pairs are typed as plain number arrays, so the defaults of 0 only satisfy the compiler;
  // each pair above has both ids.
  return { interests, profiles, follows: pairs.map(([by = 0, who = 0]) => ({ by, who })) };
}
