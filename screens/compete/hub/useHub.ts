import { readBattleCut, readBattles } from '@/member-frame/data/battles';
import { readWeeklyBoard } from '@/member-frame/data/boards';
import { feeRange, readPastPools, readPools } from '@/member-frame/data/pools';
import { readQuizCategories } from '@/member-frame/data/quizEconomy';
import { readSquads } from '@/member-frame/data/squads';
import { readOwnTeam } from '@/member-frame/data/teams';
import { readCups } from '@/member-frame/data/tournaments';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';

const USUAL_CUT = 0.2;
/** In US dollars. */
const USUAL_FEES = [0.5, 2];

/**
 * Loads everything that the views show. Each part loads, fails and reloads separately, so that a
 * slow reply doesn't hold up the others.
 */
export function useHub() {
  // Members pay the prices in this list, so it is never shown from the cache.
  const pools = useAsync(readPools, [], { staysShown: true });
  const history = useCached('past pools', readPastPools, []);
  const battles = useCached('battles', readBattles, []);
  /** The member's own team. Empty if they have none. */
  const teams = useCached('team', readOwnTeam, []);
  const cut = useCached('cut', readBattleCut, []);
  const board = useCached('board', readWeeklyBoard, []);
  /** The first cup is the one to show. */
  const cups = useCached('cups', readCups, []);
  const categories = useCached('categories', readQuizCategories, []);
  /** The member's own squads. */
  const squads = useCached('squads', readSquads, []);
  const pull = pullToRefresh(pools, history, battles, teams, cut, board, cups, categories, squads);
  return {
    pools,
    /** The lowest and the highest entry fee of a pool. */
    entryRange: feeRange(pools.data?.length ? pools.data.map(({ fee }) => fee) : USUAL_FEES),
    history,
    battles,
    teams,
    board,
    cups,
    categories,
    squads,
    /** The part of both stakes of a duel that Brivano keeps: 0.2 is 20%. */
    cut: cut.data ?? USUAL_CUT,
    pull,
  };
}

export type HubData = ReturnType<typeof useHub>;
