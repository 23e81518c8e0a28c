export interface Interest {
  id: number;
  label: string;
  emoji: string;
  tint: string;
}

export const GENDERS = ['male', 'female', 'other', 'prefer_not', ''] as const;

/** Every setting with its allowed values, the default first. */
export const SETTINGS = {
  profileVisibility: ['members', 'everyone', 'nobody'],
  showInDiscovery: [true, false],
  showLocation: ['city', 'country', 'hidden'],
  showOnlineStatus: [true, false],
  whoCanMessage: ['members', 'everyone', 'nobody'],
  messageNotifications: ['all', 'none'],
  pushNotifications: [true, false],
  emailNotifications: [true, false],
} as const;

export type SettingName = keyof typeof SETTINGS;

export type Settings = { [Name in SettingName]: (typeof SETTINGS)[Name][number] };

export interface Profile {
  gender: (typeof GENDERS)[number];
  /** "YYYY-MM-DD", or "". Others see at most the age. */
  dob: string;
  work: string;
  education: string;
  headline: string;
  bio: string;
  interests: string[];
  goal: string;
  country: string;
  showAge: boolean;
  photos: { id: number; url: string }[];
  views: number;
  /** Whether a seeded member seems to be online. */
  online: boolean;
  /** Only the settings that the member has changed. */
  settings: Partial<Settings>;
}

declare module '@/local-server/kernel/world' {
  interface State {
    people: {
      interests: Interest[];
      /** By user id. */
      profiles: Record<number, Profile>;
      follows: { by: number; who: number }[];
    };
  }
}
