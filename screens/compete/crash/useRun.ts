import { useLayoutEffect } from 'react';
import type { Id } from '../../../api/methods/row';
import { type CrashGame, crashGames } from '../../../member-frame/data/crashGames';
import { useAction } from '../../../member-frame/kit/useAction';
import { useIsSending } from '../../../member-frame/kit/useLostRequest';
import { useUnfinished } from '../../../services/unfinishedItems';
import { answer, bank, begin, push, runOut, sendingAs } from './moves';

/**
 * Returns a crash game and its moves. The phone counts down, and the server marks the answers and
 * pays.
 */
export function useRun(atFirst: CrashGame) {
  const game = useUnfinished(crashGames, atFirst.id) ?? atFirst;
  // Before the first paint, so that no wrong time is visible for a moment.
  useLayoutEffect(() => begin(atFirst), [atFirst]);
  const answering = useAction(answer, { alert: 'Error', failure: 'Failed to submit answer' });
  const pushing = useAction(push, { alert: 'Error', failure: 'Failed to continue' });
  const banking = useAction(bank, {
    alert: { refused: 'Not cashed out', failed: 'Error' },
    failure: 'Failed to cash out',
  });
  // The request may be from an earlier visit to the page.
  const isMoving = useIsSending(sendingAs(game));
  const isPushing = pushing.busy;
  const isBanking = banking.busy;
  return {
    ...game,
    /** The reply to the answer was lost. */
    isUnheard: game.phase === 'answered' && (!isMoving || isPushing || isBanking),
    isMoving,
    isPushing,
    isBanking,
    answer: (answerId: Id) => void (isMoving || answering.run(game, answerId)),
    timeUp: () => runOut(game),
    push: () => void (isMoving || pushing.run(game)),
    bank: () => void (isMoving || banking.run(game)),
  };
}

export type Run = ReturnType<typeof useRun>;
