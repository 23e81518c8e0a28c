import type { Navigate } from '../../../utils/routes';
import type { Me } from './me';

export type PublicTab = 'overview' | 'quizzes' | 'badges' | 'activity';

export interface ViewProps {
  me: Me;
  /** The address that reaches the member; empty when there is none. */
  address: string;
  /** Whether the phone number is the member's for sure; none while that isn't known. */
  phoneVerified: boolean | undefined;
  isWide: boolean;
  go: Navigate;
  show: (view: View) => void;
  /** What the public page shows; it stays while the member looks at other views. */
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
    note: 'Whether your phone number and your email address are confirmed.',
  },
  notif: {
    title: 'Notifications',
    note: 'Pick the channel per event. Push comes from the phone app; email works everywhere.',
  },
  security: {
    title: 'Security',
    note: 'Your password, and every device holding a live session.',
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
    note: 'Your page as a client opens it. Test record, verified badges and achievements.',
  },
} as const;

export type View = keyof typeof VIEWS;

/** The public page is reached from the profile alone. */
export const LISTED = (Object.keys(VIEWS) as View[]).filter((view) => view !== 'public');
