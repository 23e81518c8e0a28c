/*
 * Lists the switches of the notification and privacy settings and the values that a reset applies.
 * Each entry ties the name that the server uses to what the member sees. `valuesOf` turns such a
 * list into a record for saving, and `DEFAULTS` is built that way, so a switch added to a
 * notification or channel list gets a default as well.
 */
import type { IconName } from '@/platform/Icon';
import type { Wire } from '@/utils/json';

export interface Switch {
  name: string;
  label: string;
  text?: string;
  icon?: IconName;
}

const toSwitches = (...switches: [name: string, label: string, icon: IconName][]): Switch[] =>
  switches.map(([name, label, icon]) => ({ name, label, icon }));

/**
 * `ACTIVITY`, `EMAIL` and `IN_APP` end up in one record in `DEFAULTS`, so a name must be unique
 * across all three. Labels may repeat, as "Quiz results" does.
 */
export const ACTIVITY = toSwitches(
  ['notif_rewards', 'Quiz rewards & payouts', 'trophy-outline'],
  ['notif_gifts', 'Gifts received', 'gift-outline'],
  ['notif_streaks', 'Streak reminders', 'flame-outline'],
  ['notif_battles', 'Battle invites & results', 'flash-outline'],
  ['notif_pools', 'Pool start reminders', 'water-outline'],
  ['notif_squads', 'Squad pool updates', 'people-outline'],
  ['notif_spills', 'Anonymous spill messages', 'chatbubble-outline'],
  ['notif_polls', 'Poll vote milestones', 'stats-chart-outline'],
  ['notif_dares', 'Dare invites', 'happy-outline'],
  ['notif_tasks', 'Task applications', 'briefcase-outline'],
  ['notif_referrals', 'Referral signups', 'person-add-outline'],
  ['notif_badges', 'Badge achievements', 'medal-outline'],
);

export const EMAIL = toSwitches(
  ['email_quiz_results', 'Quiz results', 'mail-outline'],
  ['email_promotions', 'Promotions & offers', 'pricetag-outline'],
  ['email_weekly_digest', 'Weekly digest', 'newspaper-outline'],
  ['email_friend_activity', 'Friend activity', 'people-outline'],
);

export const IN_APP = toSwitches(
  ['inapp_quiz_results', 'Quiz results', 'trophy-outline'],
  ['inapp_achievements', 'Achievements & badges', 'medal-outline'],
  ['inapp_friend_activity', 'Friend activity', 'people-outline'],
  ['inapp_system', 'System updates', 'settings-outline'],
  ['inapp_promotions', 'Promotions', 'gift-outline'],
);

/**
 * One of the channels. `push_enabled` in `DEFAULTS` is a separate setting, which belongs to the
 * notifications.
 */
export const PUSH = 'comm_push_enabled';

export const CHANNELS: Switch[] = [
  { name: 'comm_email_enabled', label: 'Email', text: 'Receive via email', icon: 'mail' },
  { name: 'comm_sms_enabled', label: 'SMS', text: 'Receive via SMS', icon: 'chatbox' },
  {
    name: 'comm_whatsapp_enabled',
    label: 'WhatsApp',
    text: 'Receive via WhatsApp',
    icon: 'logo-whatsapp',
  },
  {
    name: PUSH,
    label: 'Push notifications',
    text: 'Receive on this device',
    icon: 'notifications',
  },
];

export const PRIVACY: Switch[] = [
  { name: 'public_profile', label: 'Public profile', text: 'Allow others to view your profile' },
  { name: 'show_leaderboard', label: 'Show on leaderboard', text: 'Appear in public rankings' },
  { name: 'activity_status', label: 'Activity status', text: 'Show when you are online' },
  { name: 'quiz_history', label: 'Quiz history', text: 'Let others see your quiz history' },
  { name: 'challenge_invites', label: 'Challenge invites', text: 'Allow others to challenge you' },
];

/**
 * Gives all switches the same value: for two switches `a` and `b` and `true`, the result is `{ a:
 * true, b: true }`.
 */
export const valuesOf = (switches: readonly Switch[], isOn: boolean): Wire =>
  Object.fromEntries(switches.map(({ name }) => [name, isOn]));

/**
 * The single settings come after the spread ones, as the later value wins: email is the one
 * channel that starts on.
 */
export const DEFAULTS = {
  notifications: { ...valuesOf([...ACTIVITY, ...EMAIL, ...IN_APP], true), push_enabled: true },
  channels: { ...valuesOf(CHANNELS, false), comm_email_enabled: true },
};
