/** Signs that can stand for a letter, some of them Cyrillic or Greek, and then the letters. */
const LOOKALIKES = '01!|34@5$78авеіморсѕтѵαβινορυτıɑᴀʙᴄᴅᴇꜰɪᴋʟᴍɴᴏᴘʀꜱᴛᴜᴠ';
const LETTERS = 'oiiieaasstbabeimopcstvabivoputiaabcdefiklmnoprstuv';

const INVISIBLE = /[\p{M}\p{Cf}\u115F\u1160\u2800]/gu;
/** Shows what follows from right to left, so that "onavirB" reads "Brivano". */
const BACKWARDS = /\u202E/;
/** Digits and signs beside a word, as in "support24". A single one inside it may be a letter. */
const ADDED_DIGITS = /[\d!|]{2,}|(^|[^a-z])[\d!|]+|[\d!|](?![a-z])/g;

const BRAND = /br[il]vano/;
const ROLES = [
  'administrator',
  'admin',
  'moderator',
  'support',
  'helpdesk',
  'customercare',
  'customerservice',
  'mpesa',
  'safaricom',
];
/** These pass for staff only without other words: "Official" does, "Otieno Official" doesn't. */
const STAFF_TITLES = new RegExp([...ROLES, 'official', 'staff', 'help'].join('|'), 'g');
const FILLERS = /the|our|team|agent|line|cent(er|re)|chat|app|kenya|ke/g;

const SECRET_WORDS = ['pin', 'password'];
/** Some Arabic names have seven. */
const MAX_WORDS = 8;

/**
 * Many notifications begin with a name. "Account locked, call 0712 345 678" would look like one of
 * ours.
 */
function passesForNotice(name: string): boolean {
  const words = name.split(/[^\p{L}\p{N}'’]+/u).filter(Boolean);
  return (
    words.length > MAX_WORDS ||
    words.some((word) => SECRET_WORDS.includes(word)) ||
    (words.length > 1 && /\d{7}/.test(words.join('')))
  );
}

function passesForStaff(name: string, isGroup: boolean): boolean {
  const letters = [...name]
    .map((character) => LETTERS[LOOKALIKES.indexOf(character)] ?? character)
    .join('');
  const words = letters.split(/[^a-z]+/);
  const joined = words.join('');
  const withoutTitles = joined.replace(STAFF_TITLES, '');
  return (
    BRAND.test(joined) ||
    (withoutTitles !== joined && withoutTitles.replace(FILLERS, '') === '') ||
    // A group may be called "Cancer Support".
    (!isGroup &&
      words.some((word, index) => ROLES.includes(word) || ROLES.includes(word + words[index + 1])))
  );
}

/** Returns why a member can't choose this name. Chats don't mark our staff in any other way. */
export function nameProblem(name: string, isGroup = false): string | undefined {
  const normalized = name.normalize('NFKD').replace(INVISIBLE, '').toLowerCase();
  if ((name !== '' && normalized.trim() === '') || BACKWARDS.test(name)) {
    return 'Choose a name that others can read.';
  }
  if (
    [normalized, normalized.replace(ADDED_DIGITS, '$1 ')].some((one) =>
      passesForStaff(one, isGroup),
    )
  ) {
    return 'Others could think that this name belongs to Brivano or M-Pesa. Choose another one.';
  }
  return !isGroup && passesForNotice(normalized)
    ? 'Write only your name, without a phone number or a message.'
    : undefined;
}
