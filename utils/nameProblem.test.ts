/*
 * Names run through `nameProblem` in groups, by who may use them: nobody, only groups, or anybody.
 * The second argument is `isGroup`, so most names are tried as a member's and as a group's. The
 * groups that are refused also check the message, since another check could refuse the same name.
 */
import { nameProblem } from './nameProblem';

test.each([
  'Brivano',
  'BRIVANO Kenya',
  'B r i v a n o',
  'Bri-vano',
  'Br1van0',
  'Brlvano',
  'Brívanó',
  'Bri\u200Bvano',
  'Вrіvаnо',
  'Ｂｒｉｖａｎｏ',
  'Βrıvanο',
  'Briѵɑno',
  'ʙʀɪᴠᴀɴᴏ',
  'brivano_ke',
  'mybrivanohelp',
  'Support',
  'S.U.P.P.O.R.T',
  '5upport',
  'Supp0rt!',
  'support24',
  'The Support Team',
  'Help Desk',
  '$upport',
  'Official',
  'Customer Care',
  '@dmin',
  'ADMIN 1',
  'M-PESA',
  'Safaricom Kenya',
  'ᴍ-ᴘᴇꜱᴀ',
])('nobody can be called %j', (name) => {
  expect(nameProblem(name)).toContain('belongs to Brivano');
  // For groups, "ADMIN 1" depends on the second spelling that is checked: letter for letter it
  // reads "admini", and only without the added digit "admin".
  expect(nameProblem(name, true)).toBeTruthy();
});

test.each([
  'Wanjiku (Support)',
  'support_mary',
  'Admin Otieno',
  'Mary from Customer Care',
  'Safaricom Run Club',
])('only a group can be called %j', (name) => {
  expect(nameProblem(name)).toBeTruthy();
  expect(nameProblem(name, true)).toBeUndefined();
});

// The last one is shown as "Brivano".
test.each(['\u3164', '\u200b \u2060', '\u2800\u034f', '\u202EonavirB'])(
  'nobody could read the name %j',
  (name) => {
    // The mark in the last name has to be found in the raw name, as normalizing removes it.
    expect(nameProblem(name, true)).toBe('Choose a name that others can read.');
  },
);

test.each([
  'Your account is locked until you pay all your debts',
  'Account locked: call 0712 345 678',
  'Send me your PIN',
])(
  'only a group can be called %j, because notifications begin with the names of members',
  (name) => {
    // The three names have ten words, seven digits in a row once joined, and a secret word.
    expect(nameProblem(name)).toContain('only your name');
    expect(nameProblem(name, true)).toBeUndefined();
  },
);

test.each([
  'Abdirahman Mohamed Abdullahi Hassan',
  'محمد بن عبد الله بن سعيد البوسعيدي',
  'Al-Amin bin Sa’id al-Busaidy',
  'Pinto',
  '0712345678',
  'Wanjiku Kamau',
  'Brian Otieno',
  'Ivan Obrien',
  'Silvano Abri',
  'Amina',
  'Adminah Akinyi',
  'Kevin Kiprono',
  'Kenya Moja',
  'Supporter wa Gor',
  'Mercy Caren',
  'Otieno Official',
  'Ng’ang’a',
  'Teamo',
  'The Team',
  'Team Pesa',
  'wk_1',
  '254',
  '',
  '李小龙',
  'Helpa',
  'constructor',
])('anybody can be called %j', (name) => {
  // "" passes because only a name that becomes blank is unreadable.
  expect(nameProblem(name)).toBeUndefined();
});
