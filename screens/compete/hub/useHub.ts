import { readBattleCut, readBattles } from '../../../member-frame/data/battles';
import { readWeeklyBoard } from '../../../member-frame/data/boards';
import { readPastPools, readPools } from '../../../member-frame/data/pools';
import { readQuizCategories } from '../../../member-frame/data/quizEconomy';
import { readSquads } from '../../../member-frame/data/squads';
import { readOwnTeam } from '../../../member-frame/data/teams';
import { readCups } from '../../../member-frame/data/tournaments';
import { pulling, useAsync } from '../../../member-frame/kit/useAsync';
import { useCached } from '../../../member-frame/kit/useCached';

const USUAL_CUT = 0.2;

/**
 * What the views show, all asked for at once. Each part loads, fails and is read again by itself:
 * one slow answer holds up nothing else.
 */
export function useHub() {
  // Here money is paid for what stands in the list: nothing old may show.
  const pools = useAsync(readPools, [], { staysShown: true });
  const past = useCached('past pools', readPastPools, []);
  const battles = useCached('battles', readBattles, []);
  /** The member's own, or none. */
  const teams = useCached('team', readOwnTeam, []);
  const cut = useCached('cut', readBattleCut, []);
  const board = useCached('board', readWeeklyBoard, []);
  /** The first is the one to show. */
  const cups = useCached('cups', readCups, []);
  const categories = useCached('categories', readQuizCategories, []);
  /** The member's own. */
  const squads = useCached('squads', readSquads, []);
  const pull = pulling(pools, past, battles, teams, cut, board, cups, categories, squads);
  return {
    pools,
    past,
    battles,
    teams,
    board,
    cups,
    categories,
    squads,
    /** What the platform keeps of both stakes of a duel: 0.2 is a fifth. */
    cut: cut.data ?? USUAL_CUT,
    pull,
  };
}

export type HubData = ReturnType<typeof useHub>;
