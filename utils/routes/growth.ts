import type { None } from './params';

/** The token in the link that a member shared. */
type ByToken = { token: string };

export interface GrowthParams {
  social: None;

  'refer-earn': None;

  ambassador: None;

  'friend-quiz-create': None;

  'friend-quiz-play': ByToken;
  'friend-quiz-results': ByToken & { justCreated?: boolean };

  'friend-quiz-mine': None;
  'friend-quiz': None;

  spills: None;
  'spills-inbox': ByToken;
  'spills-send': ByToken;

  dares: None;
  'my-dares': None;
  'dare-respond': ByToken;

  /** The poll that a link opens. */
  polls: { pollId?: number };

  surveys: None;

  'agent-dashboard': None;
  'agent-starter-pack': None;

  marketing: None;

  'host-leaderboard': None;

  referral: None;
}
