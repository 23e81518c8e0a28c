/*
 * Describes the settings page as data: groups of rows, the options of each choice, and the step
 * from one option to the next. A row names the preference it changes or the screen it opens, and
 * the page turns that into a control. Because rows are typed by the names of the preferences, a
 * misspelt one doesn't compile.
 */
import type { CommunityPreferences } from '@/member-frame/data/preferences';
import type { IconName } from '@/platform/Icon';

/**
 * The preferences that are on or off. A name listed here can be used in a `toggle` row.
 */
type SwitchName =
  'showInDiscovery' | 'showOnlineStatus' | 'pushNotifications' | 'emailNotifications';

/**
 * Everything else counts as a choice. A new preference that isn't added to SwitchName therefore
 * needs options in CHOICES before the code compiles.
 */
type ChoiceName = Exclude<keyof CommunityPreferences, SwitchName>;

/**
 * The keys are the stored values and the texts are what the member reads. Two settings share this
 * object, so a change here affects both.
 */
export const AUDIENCES = { everyone: 'Everyone', members: 'Community Members', nobody: 'Nobody' };

/** The options of each setting. Every press selects the next one. */
export const CHOICES: Record<ChoiceName, Readonly<Record<string, string>>> = {
  profileVisibility: AUDIENCES,
  showLocation: { city: 'City', country: 'Only Country', hidden: 'Hidden' },
  whoCanMessage: AUDIENCES,
  messageNotifications: { all: 'All Messages', none: 'None' },
};

/** Returns the option after `current`, or the first one if `current` isn't known. */
export function nextChoice(name: ChoiceName, current: string | undefined): string {
  // The order in which the keys are written is the order of the presses.
  const values = Object.keys(CHOICES[name]);
  // For showLocation, 'hidden' is at 2, and (2 + 1) % 3 gives 0, so 'city' follows. An unknown
  // value is at -1, which also leads to 0.
  return values[(values.indexOf(current ?? '') + 1) % values.length] ?? '';
}

interface RowLook {
  icon: IconName;
  label: string;
  description: string;
}

/**
 * Each row has one of `choice`, `toggle` or `to`. The page tells them apart by which key is
 * present and treats a row with neither of the first two as a link.
 */
export type SettingRow = RowLook &
  (
    | { choice: ChoiceName }
    | { toggle: SwitchName }
    | { to: 'community-blocked' | 'support-tickets' | 'danger-zone'; danger?: true }
  );

interface Group {
  icon: IconName;
  title: string;
  description: string;
  rows: SettingRow[];
}

/**
 * Groups and rows appear in this order. The page uses titles as React keys, and labels as keys
 * within a card, so titles must be unique, and labels unique within their group.
 */
export const GROUPS: Group[] = [
  {
    icon: 'eye-outline',
    title: 'Privacy & Discovery',
    description: 'Manage who can see you and how you appear.',
    rows: [
      {
        icon: 'people-outline',
        label: 'Profile Visibility',
        description: 'Who can see your profile',
        choice: 'profileVisibility',
      },
      {
        icon: 'search-outline',
        label: 'Show Me In Discovery',
        description: 'Appear in search and suggestions',
        toggle: 'showInDiscovery',
      },
      {
        icon: 'location-outline',
        label: 'Show My Location',
        description: 'How much of your location others see',
        choice: 'showLocation',
      },
      {
        icon: 'people-circle-outline',
        label: 'Show Online Status',
        description: 'Let others see when you’re online',
        toggle: 'showOnlineStatus',
      },
    ],
  },
  {
    icon: 'chatbubble-ellipses-outline',
    title: 'Messaging Preferences',
    description: 'Choose who can message you and how you’re notified.',
    rows: [
      {
        icon: 'people-outline',
        label: 'Who Can Message Me',
        description: 'Control who can start a conversation',
        choice: 'whoCanMessage',
      },
      {
        icon: 'notifications-outline',
        label: 'Message Notifications',
        description: 'Get notified about new messages',
        choice: 'messageNotifications',
      },
      {
        icon: 'phone-portrait-outline',
        label: 'Push Notifications',
        description: 'Messages, likes and more',
        toggle: 'pushNotifications',
      },
      {
        icon: 'mail-outline',
        label: 'Email Notifications',
        description: 'Receive important updates by email',
        toggle: 'emailNotifications',
      },
    ],
  },
  {
    icon: 'shield-checkmark',
    title: 'Safety & Control',
    description: 'Keep your experience safe and positive.',
    rows: [
      {
        icon: 'ban-outline',
        label: 'Blocked Users',
        description: 'Manage people you’ve blocked',
        to: 'community-blocked',
      },
      {
        icon: 'headset-outline',
        label: 'Help & Support',
        description: 'Get help or contact our support team',
        to: 'support-tickets',
      },
    ],
  },
  {
    icon: 'settings-outline',
    title: 'Account',
    description: 'Manage your account and data.',
    rows: [
      {
        icon: 'download-outline',
        label: 'Request My Data',
        description: 'Ask our team for a copy of your profile and activity',
        to: 'support-tickets',
      },
      {
        icon: 'trash-outline',
        label: 'Deactivate Account',
        description: 'Take a break, or close your account for good.',
        to: 'danger-zone',
        danger: true,
      },
    ],
  },
];
