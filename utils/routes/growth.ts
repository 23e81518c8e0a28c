import type { NoParams } from './params';

/** The token in the link that a member shared. */
type ByToken = { token: string };

export interface GrowthParams {
  social: NoParams;

  'refer-earn': NoParams;

  ambassador: NoParams;

  'friend-quiz-create': NoParams;

  'friend-quiz-play': ByToken;
  'friend-quiz-results': ByToken & { justCreated?: boolean };

  'friend-quiz-mine': NoParams;
  'friend-quiz': NoParams;

  spills: NoParams;
  'spills-inbox': ByToken;
  'spills-send': ByToken;

  dares: NoParams;
  'my-dares': NoParams;
  'dare-respond': ByToken;

  /** The poll that a link opens. */
  polls: { pollId?: number };

  surveys: NoParams;

  'agent-dashboard': NoParams;
  'agent-starter-pack': NoParams;

  marketing: NoParams;

  'host-leaderboard': NoParams;

  referral: NoParams;
}
