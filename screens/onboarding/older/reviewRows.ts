/*
 * Turns a raw profile into the labelled rows of the review and works out how complete they are.
 * Each candidate row is paired with the raw value that decides whether it is shown; rows without
 * one are dropped. `completenessOf` then looks at the displayed text, so a row can be shown and
 * still count as missing.
 */
import type { IconName } from '@/platform/Icon';
import { firstFilled, text, type Wire } from '@/utils/json';

export interface ReviewRow {
  label: string;
  value: string;
  icon: IconName;
  /** The key of the step that changes it. */
  stepKey?: string;
  /** The app has no such step. Only pages that pass `onEdit` can open it. */
  isExternal?: boolean;
}

const SOCIALS = [
  ['TikTok', 'social_tiktok'],
  ['IG', 'social_instagram'],
  ['FB', 'social_facebook'],
  ['X', 'social_x'],
] as const;

const capitalize = (word: string) => word.charAt(0).toUpperCase() + word.slice(1);

/**
 * "skilled_working" becomes "Skilled Working".
 */
const toWords = (value: unknown) => text(value).split('_').map(capitalize).join(' ');

const joinList = (value: unknown) => (Array.isArray(value) ? value.join(', ') : text(value));

/** Returns what the member has entered about themselves. */
export function reviewRows(profile: Wire): ReviewRow[] {
  const fullName = `${text(profile.first_name)} ${text(profile.last_name)}`.trim();
  const socials = SOCIALS.filter(([, field]) => profile[field])
    .map(([tag, field]) => `${tag}: ${text(profile[field])}`)
    .join(', ');
  // An empty list is truthy, so `[]` in `top_skills` is used as it is and the row stays, with an
  // empty value.
  const skills = profile.top_skills || profile.top_skill_names;
  const rows: (readonly [value: unknown, row: ReviewRow])[] = [
    rowOf('Name', fullName || text(profile.name), 'person-outline', 'onboarding-name'),
    externalRow(
      'Email',
      firstFilled(profile.email, profile.login),
      'mail-outline',
      'onboarding-email',
    ),
    externalRow('Phone', profile.phone, 'call-outline', 'otp-phone'),
    rowOf(
      'Gender',
      capitalize(text(firstFilled(profile.user_gender, profile.gender))),
      'people-outline',
      'onboarding-gender-main',
    ),
    rowOf('Socials', socials, 'share-social-outline', 'onboarding-socials-main'),
    rowOf(
      'University',
      firstFilled(profile.university_name, profile.university),
      'school-outline',
      'onboarding-university-main',
    ),
    externalRow('Referral', profile.referral_source, 'gift-outline', 'onboarding-referral'),
    rowOf(
      'Skill level',
      toWords(profile.user_segment),
      'bar-chart-outline',
      'onboarding-skill-level',
    ),
    [
      skills,
      {
        label: 'Top skills',
        value: joinList(skills),
        icon: 'ribbon-outline',
        stepKey: 'onboarding-top-skills',
      },
    ],
    rowOf(
      'Location',
      firstFilled(profile.location, profile.city),
      'location-outline',
      'onboarding-location',
    ),
  ];
  // Tests the raw value, not the text in the row.
  const filledRows = rows.filter(([value]) => value).map(([, row]) => row);
  // An empty profile also ends here and then counts as 100 percent, so a caller must tell a failed
  // load apart before calling this.
  return filledRows.length > 0
    ? filledRows
    : [{ label: 'Profile', value: 'Complete', icon: 'checkmark-circle-outline' }];
}

function rowOf(label: string, value: unknown, icon: IconName, stepKey: string) {
  return [value, { label, value: text(value), icon, stepKey }] as const;
}

function externalRow(label: string, value: unknown, icon: IconName, stepKey: string) {
  return [value, { label, value: text(value), icon, stepKey, isExternal: true }] as const;
}

/** Returns how many of the rows are filled in, in percent. */
export function completenessOf(rows: readonly ReviewRow[]): number {
  // A lone "-" counts as not filled in. The lower limit of 1 avoids dividing by zero, so an empty
  // list gives 0.
  const count = rows.filter(({ value }) => value !== '' && value !== '-').length;
  return Math.round((count / Math.max(1, rows.length)) * 100);
}
