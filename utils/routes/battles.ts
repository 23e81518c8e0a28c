import type { Id, NoParams } from './params';

export interface BattlesParams {
  battles: NoParams;
  /** The stake that is selected at first, in US dollars. */
  'battles-create': { wager?: number };

  'battle-play': { battleId: Id };
}
