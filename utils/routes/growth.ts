import type { None, Unnamed } from './params';

export interface GrowthParams {
  social: Unnamed;

  'refer-earn': None;

  ambassador: None;

  'friend-quiz-create': Unnamed;

  'friend-quiz-play': Unnamed;
  'friend-quiz-results': Unnamed;

  'friend-quiz-mine': Unnamed;
  'friend-quiz': Unnamed;

  spills: Unnamed;
  'spills-inbox': Unnamed;
  'spills-send': Unnamed;

  dares: Unnamed;
  'my-dares': Unnamed;
  'dare-respond': Unnamed;

  polls: Unnamed;

  surveys: None;

  'agent-dashboard': None;
  'agent-starter-pack': None;

  marketing: None;

  'host-leaderboard': None;
}

export type GrowthKey = keyof GrowthParams;
