/*
 * Builds the accounts that a world starts with: eight that share one password, and the neighbours,
 * whose password is empty. Dates count back from the given time, so the members are equally old
 * whenever the world is made. The table of neighbours also decides who is a bot, so a new row
 * there adds both the account and that role. No sessions are seeded.
 */
import { DAY } from '@/local-server/kernel/days';
import { hashPassword } from '@/local-server/kernel/secrets';
import type { Account, State } from '@/local-server/kernel/world';

const photoOf = (id: number): string => `/media/person-${id}.webp`;

/**
 * The id also sets the phone number, photo, referral code, verification and joining date. It needs
 * three digits, to give nine after "254", and must be above 80 to put the joining date in the
 * past.
 */
const NEIGHBOURS: [id: number, name: string, city: string][] = [
  [101, 'Faith Njeri', 'Nairobi'],
  [102, 'Zainab Omar', 'Mombasa'],
  [103, 'Kevin Mutua', 'Nairobi'],
  [104, 'Grace Chebet', 'Eldoret'],
  [105, 'Daniel Kiptoo', 'Eldoret'],
  [106, 'Mary Atieno', 'Kisumu'],
  [107, 'Samuel Wekesa', 'Nairobi'],
  [108, 'Lucy Wangari', 'Nakuru'],
  [109, 'Abdi Hassan', 'Nairobi'],
  [110, 'Esther Nduta', 'Thika'],
  [111, 'Peter Njoroge', 'Nyeri'],
  [112, 'Halima Noor', 'Nairobi'],
  [113, 'Collins Ouma', 'Kisumu'],
  [114, 'Joyce Muthoni', 'Nairobi'],
  [115, 'Victor Kimani', 'Nakuru'],
  [116, 'Rehema Juma', 'Mombasa'],
];

/** Returns whether nobody can sign in as this member. The server acts for them. */
export const isBot = (userId: number): boolean => NEIGHBOURS.some(([id]) => id === userId);

/** Members whom others can meet. */
function neighbours(now: number): Account[] {
  return NEIGHBOURS.map(([id, name, city]) => {
    // A run of other characters becomes one underscore, so 'Faith Njeri' gives faith_njeri, which
    // is used in the email address too. Two neighbours with the same name would therefore share
    // both.
    const username = name.toLowerCase().replace(/\W+/g, '_');
    // Ids divisible by three are unverified, such as 102. Member 101 joined (101 - 80) * 6 = 126
    // days ago, and higher ids joined earlier.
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

const SEEDED_PASSWORD = 'karibu2026';
let seededHash: string | undefined;

export function seedAccounts(now: number): State['accounts'] {
  // The hash is made on the first call and reused by later worlds in the same process, so hashing
  // is paid for once.
  seededHash ??= hashPassword(SEEDED_PASSWORD, 2);
  const password = seededHash;
  // The fields in more come last and replace the defaults. Ids need two digits to complete the
  // phone number: 11 gives 254700000011. By default, member 11 joined 200 + 7 * 11 = 277 days ago,
  // and higher ids joined later.
  const make = (id: number, login: string, name: string, more: Partial<Account>): Account => ({
    id,
    email: `${login}@example.com`,
    name,
    username: name.toLowerCase().replace(/\W+/g, '_'),
    phone: `2547000000${id}`,
    password,
    mustResetPassword: false,
    emailVerified: true,
    onboarded: true,
    isAdmin: false,
    isSystem: false,
    verified: false,
    city: 'Nairobi',
    avatar: photoOf(id),
    referralCode: `KARIBU${id}`,
    joinedAt: now - (200 + (18 - id) * 11) * DAY,
    profile: {},
    ...more,
  });
  return {
    accounts: [
      make(11, 'member', 'Wanjiku Kamau', {
        verified: true,
        profile: {
          social_tiktok: '@wanjiku.cooks',
          social_facebook: 'https://www.facebook.com/wanjiku.cooks',
        },
      }),
      make(12, 'friend', 'Brian Otieno', { city: 'Kisumu' }),
      make(13, 'staff', 'Achieng Odhiambo', { isSystem: true, isAdmin: true }),
      make(14, 'merchant', 'Hassan Ali', { city: 'Mombasa' }),
      make(15, 'employer', 'Njeri Mwangi', {}),
      make(16, 'reset', 'Kiprono Koech', { mustResetPassword: true, city: 'Eldoret' }),
      make(17, 'verify', 'Mercy Wambui', {
        emailVerified: false,
        city: 'Nakuru',
        joinedAt: now - 5 * DAY,
      }),
      make(18, 'new', 'Amina Yusuf', {
        username: '',
        avatar: '',
        onboarded: false,
        city: '',
        joinedAt: now - DAY / 2,
      }),
      ...neighbours(now),
    ],
    sessions: {},
  };
}
