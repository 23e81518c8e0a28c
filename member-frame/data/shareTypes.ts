/*
 * Defines the kinds of card that members can share in a chat, each with its wording, look, search
 * words and commission flag. The list is built once, while the module loads: each entry goes
 * through one builder, which splits the search words, adds the common defaults and then applies
 * the entry's own extras. Other code finds an entry by its key or filters the list by a search,
 * and the matches keep the order of the list.
 */
import type { IconName } from '@/platform/Icon';
import type { ColorName } from '@/theme/tokens';

/**
 * Keys must be unique: `shareTypeFor` returns the first entry whose key is strictly equal, or
 * `undefined` for an unknown key.
 */
export interface ShareType {
  /**
   * Also the end of the route on which the member chooses what to share: "community-share-<key>".
   */
  key: string;
  /**
   * Label and subtitle are searched as whole phrases, so "paid work" finds the task through "Share
   * paid work", although none of its keywords contains both words.
   */
  label: string;
  subtitle: string;
  icon: IconName;
  tint: ColorName;
  accent: ColorName;
  /** The sender may earn a commission if the other member buys. */
  commission: boolean;
  ready: boolean;
  /** `verb` and `kicker` are the heading of the card: "recommended" + "a course". */
  verb: string;
  kicker: string;
  /**
   * Must be in lower case. The search lowers the query, the label and the subtitle, but compares
   * these words as they are.
   */
  keywords: readonly string[];
}

/**
 * The order matters: tint and accent have the same type, so swapped colours would still compile.
 */
type Look = readonly [
  icon: ShareType['icon'],
  tint: ShareType['tint'],
  accent: ShareType['accent'],
];

function toShareType(
  key: string,
  label: string,
  subtitle: string,
  [icon, tint, accent]: Look,
  [verb, kicker]: readonly [verb: string, kicker: string],
  keywords: string,
  extra?: Partial<ShareType>,
): ShareType {
  // Splits at each single space, so a keyword can't contain one: "present surprise treat diamonds
  // flowers" gives five keywords.
  const words = keywords.split(' ');
  const look = { icon, tint, accent };
  // Later spreads win, so `extra` must come after the defaults. For "product", `commission` is
  // first false and then true, while `ready` stays true.
  return { key, label, subtitle, ...look, verb, kicker, keywords: words, ...DEFAULTS, ...extra };
}

/**
 * Must stay above `SHARE_TYPES`. The builder reads it while that list is being created, and a
 * `const` declared further down would throw a ReferenceError at that moment.
 */
const DEFAULTS = { commission: false, ready: true };
const WITH_COMMISSION = { commission: true };

/** In the order in which they are offered. */
export const SHARE_TYPES: readonly ShareType[] = [
  toShareType(
    'course',
    'Course',
    'Help her learn',
    ['school', 'greenSoft', 'green'],
    ['recommended', 'a course'],
    'learn study class training skill academy',
  ),
  toShareType(
    'gift',
    'Gift',
    'Make her day',
    ['gift', 'tintPink', 'purple'],
    ['sent', 'a gift'],
    'present surprise treat diamonds flowers',
  ),
  toShareType(
    'product',
    'Product',
    'Recommend an item',
    ['bag-handle', 'tintBlue', 'blue'],
    ['recommended', 'a product'],
    'item buy shop goods thing',
    WITH_COMMISSION,
  ),
  toShareType(
    'merchant',
    'Merchant',
    'Share a business',
    ['storefront', 'tintAmber', 'orange'],
    ['shared', 'a business'],
    'business shop store seller vendor duka',
    WITH_COMMISSION,
  ),
  toShareType(
    'job',
    'Job',
    'Send an opportunity',
    ['briefcase', 'tintPurple', 'purple'],
    ['shared', 'a job'],
    'work vacancy hiring career employment',
  ),
  toShareType(
    'task',
    'Task',
    'Share paid work',
    ['checkbox', 'greenSoft', 'green'],
    ['shared', 'a task'],
    'gig paid money earn work kazi',
  ),
  toShareType(
    'event',
    'Event',
    'Invite her',
    ['calendar', 'tintOrange', 'orange'],
    ['shared', 'an event'],
    'meetup party invite going happening',
  ),
  toShareType(
    'quiz',
    'Quiz',
    'Challenge her',
    ['help-circle', 'tintPurple', 'purple'],
    ['shared', 'a quiz'],
    'challenge play game trivia test',
  ),
  toShareType(
    'bazelo_app',
    'Bazelo App',
    'Business tools',
    ['bar-chart', 'tintGreen', 'green'],
    ['shared', 'Bazelo'],
    'bazelo business tools app download',
  ),
  toShareType(
    'service',
    'Service',
    'Recommend a service',
    ['construct', 'tintOrange', 'orange'],
    ['recommended', 'a service'],
    'repair fix salon cleaning fundi',
    WITH_COMMISSION,
  ),
  toShareType(
    'community',
    'Community',
    'Share any community',
    ['people', 'tintGreen', 'green'],
    ['shared', 'a community'],
    'group whatsapp telegram facebook discord join',
  ),
  toShareType(
    'group',
    'Group',
    'Join a conversation',
    ['people-circle', 'tintBlue', 'blue'],
    ['shared', 'a group'],
    'chat conversation room circle',
  ),
  toShareType(
    'badge',
    'Badge',
    'Share an achievement',
    ['ribbon', 'tintAmber', 'orange'],
    ['shared', 'a badge'],
    'achievement award won earned certificate',
  ),
  toShareType(
    'profile',
    'Profile',
    'Introduce someone',
    ['person', 'tintPink', 'purple'],
    ['introduced', 'someone'],
    'member person introduce contact friend',
  ),
  toShareType(
    'location',
    'Location',
    'Share a place',
    ['location', 'tintOrange', 'orange'],
    ['shared', 'a place'],
    'place where address venue directions map',
  ),
  toShareType(
    'mission',
    'Mission',
    'Invite her to act',
    ['flag', 'greenSoft', 'green'],
    ['shared', 'a mission'],
    'save saving pot contribute help chama',
  ),
  toShareType(
    'brivano_plus',
    'Brivano Plus',
    'Share membership',
    ['star', 'tintPurple', 'purple'],
    ['shared', 'Brivano Plus'],
    'plus membership upgrade premium standard',
    WITH_COMMISSION,
  ),
  toShareType(
    'follow_us',
    'Follow Us',
    'Share our socials',
    ['heart-circle', 'tintPink', 'purple'],
    ['shared', 'our socials'],
    'social instagram tiktok follow socials',
  ),
];
