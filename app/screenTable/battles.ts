import type { BattlesParams } from '../../utils/routes/battles';
import { type Screens, screen, standard, withForward, withParams } from './row';

export const battlesScreens: Screens<BattlesParams> = {
  battles: screen(() => import('../../screens/battles/Battles'), standard),
  'battles-create': screen(() => import('../../screens/battles/BattleCreate'), withForward),

  'battle-play': screen(() => import('../../screens/battles/BattlePlay'), withParams),
};
