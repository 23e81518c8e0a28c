import type { Navigate } from '@/utils/routes';
import type { Me } from './me';

export type PublicTab = 'overview' | 'quizzes' | 'badges' | 'activity';

export interface ViewProps {
  me: Me;
  /** The member's email address, or an empty text. */
  email: string;
  /** Whether the phone number is verified. Undefined while that isn't known. */
  isPhoneVerified: boolean | undefined;
  isWide: boolean;
  go: Navigate;
  showView: (view: ViewKey) => void;
  /** The tab of the public page. It stays selected while the member opens other views. */
  tab: PublicTab;
  showTab: (tab: PublicTab) => void;
}

export const VIEWS = {
  profile: {
    title: 'Profile',
    note: 'What a client sees when you apply: your name, your badges and the work you have finished.',
  },
  verify: {
    title: 'Verification',
    note: 'Three checks, and you only need them at the point money leaves the platform.',
  },
  notif: {
    title: 'Notifications',
    note: 'Pick the channel per event. Push comes from the phone app; email works everywhere.',
  },
  security: {
    title: 'Security',
    note: 'Your password, and the devices where you are signed in.',
  },
  limits: {
    title: 'Test limits',
    note: 'A break from paid quizzes, for as long as you choose.',
  },
  linked: {
    title: 'Linked accounts',
    note: 'The ways you can sign in, and the services connected to your account.',
  },
  privacy: {
    title: 'Privacy & talent pool',
    note: 'What your public profile shows, and whether clients can find you before you apply.',
  },
  public: {
    title: 'Public profile',
    note: 'Your page as a client opens it. Test record, verified badges, achievements and cosmetics.',
  },
} as const;

export type ViewKey = keyof typeof VIEWS;

/** The public page isn't in the list, because only the profile opens it. */
export const LISTED_VIEWS = (Object.keys(VIEWS) as ViewKey[]).filter((view) => view !== 'public');
