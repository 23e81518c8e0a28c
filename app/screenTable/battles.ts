import type { BattlesParams } from '../../utils/routes/battles';
import { type Screens, screen, standard, withParams } from './row';

export const battlesScreens: Screens<BattlesParams> = {
  battles: screen(() => import('../../screens/battles/Battles'), standard),
  'battles-create': screen(() => import('../../screens/battles/BattleCreate'), withParams),

  'battle-play': screen(() => import('../../screens/battles/BattlePlay'), withParams),
};
