import type { Id, None } from './params';

export interface BattlesParams {
  battles: None;
  /** The stake that is selected at first, in US dollars. */
  'battles-create': { wager?: number };

  'battle-play': { battleId: Id };
}
