/*
 * Declares the battle routes for ScreenParams; only playing requires a battle id.
 */
import type { Id, NoParams } from './params';

export interface BattlesParams {
  battles: NoParams;
  'battles-create': NoParams;
  'battle-play': { battleId: Id };
}
