/*
 * Builds the settings menu for one member and searches it. `menuOf` turns short rows into groups
 * of items, and `searchMenu` returns groups of the same shape, so a result can be shown just like
 * the whole menu. Neither changes its input or keeps any state.
 */
import type { RouteKey } from '@/utils/routes';

interface MenuItem {
  label: string;
  to: RouteKey;
  /** Other words that find this item. */
  keywords: string;
}

interface MenuGroup {
  title: string;
  items: MenuItem[];
}

/**
 * A short form for the table below. The order matters: label and keywords are both strings, so the
 * compiler wouldn't notice if their texts were swapped.
 */
type Row = [label: string, to: RouteKey, keywords: string];

const toItem = ([label, to, keywords]: Row): MenuItem => ({ label, to, keywords });

/**
 * The groups appear in the order of the keys. Name and email address are part of the labels, so a
 * search finds them too. `satisfies` checks each route against `RouteKey`.
 */
export const menuOf = (name: string, email: string): MenuGroup[] =>
  Object.entries({
    Profile: [[`👤 ${name}`, 'profile', 'profile name avatar me']],
    Account: [
      [`📧 ${email || 'Add an email address'}`, 'change-email', 'email address change sign in'],
      ['🔒 Change Password', 'change-password', 'password passcode security sign in reset'],
      ['📱 Linked Accounts', 'linked-accounts', 'linked connected google oauth sign in'],
      [
        '🌐 Social Profiles',
        'social-profile',
        'social tiktok instagram facebook whatsapp youtube x handle',
      ],
      ['💻 Active Sessions', 'sessions', 'sessions devices logged in security 2fa sign out'],
    ],
    Game: [
      [
        '🔔 Notification Preferences',
        'notification-prefs',
        'notifications push email alerts sounds',
      ],
      [
        '🔐 Privacy & Talent Pool',
        'privacy-prefs',
        'privacy discovery talent pool visibility gdpr data',
      ],
      ['🎨 Cosmetics', 'cosmetics', 'cosmetics theme look appearance avatar frame'],
      ['🏅 My Badges', 'badges', 'badges achievements awards'],
      ['📝 My Quizzes', 'my-quizzes', 'quizzes saved created tests'],
    ],
    Info: [
      ['❓ FAQs', 'faq', 'faq help questions how do i'],
      ['💬 Support', 'support', 'support help contact problem report'],
      ['📋 Terms', 'terms', 'terms conditions legal agreement'],
      ['🔐 Privacy', 'privacy', 'privacy policy legal data gdpr'],
      [
        '🎮 Responsible Gaming',
        'responsible-gaming',
        'responsible gaming gambling limits help addiction',
      ],
      ['ℹ️ About', 'about', 'about version build info'],
    ],
    'Danger Zone': [
      [
        '⚠️ Self-Exclusion & Account',
        'danger-zone',
        'self exclusion limits pause stop break delete close account',
      ],
    ],
  } satisfies Record<string, Row[]>).map(([title, rows]) => ({
    title,
    items: (rows as Row[]).map(toItem),
  }));

/** Searches the labels, keywords and group names of the menu. */
export function searchMenu(groups: MenuGroup[], search: string): MenuGroup[] {
  // The query is matched as one phrase: " SIGN IN " becomes "sign in" and must occur in exactly
  // that form. A blank one becomes an empty string, which every text includes, so the whole menu
  // comes back. The title is tested along with each item, so a match there keeps the whole group.
  const query = search.trim().toLowerCase();
  return groups
    .map(({ title, items }) => ({
      title,
      items: items.filter(({ label, keywords }) =>
        [label, keywords, title].some((text) => text.toLowerCase().includes(query)),
      ),
    }))
    .filter(({ items }) => items.length > 0);
}
