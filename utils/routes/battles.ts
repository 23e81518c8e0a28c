import type { Id, None } from './params';

export interface BattlesParams {
  battles: None;
  /** The stake to begin with, in US dollars. */
  'battles-create': { wager?: number };

  'battle-play': { battleId: Id };
}
