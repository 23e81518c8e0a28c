import { useLayoutEffect } from 'react';
import type { Id } from '../../../api/methods/row';
import { type CrashGame, crashGames } from '../../../member-frame/data/crashGames';
import { useAction } from '../../../member-frame/kit/useAction';
import { useIsSending } from '../../../member-frame/kit/useLost';
import { useHeld } from '../../../services/holding';
import { answer, bank, begin, push, runOut, sendingAs } from './moves';

/** One crash game: the phone shows it and counts down, the server judges and pays. */
export function useRun(atFirst: CrashGame) {
  const game = useHeld(crashGames, atFirst.id) ?? atFirst;
  // Before the eye sees it, so that no other figure flashes up.
  useLayoutEffect(() => begin(atFirst), [atFirst]);
  const answering = useAction(answer, { alert: 'Error', failure: 'Failed to submit answer' });
  const pushing = useAction(push, { alert: 'Error', failure: 'Failed to continue' });
  const banking = useAction(bank, {
    alert: { refused: 'Not cashed out', failed: 'Error' },
    failure: 'Failed to cash out',
  });
  // Perhaps from an earlier visit to the page.
  const isMoving = useIsSending(sendingAs(game));
  const isPushing = pushing.busy;
  const isBanking = banking.busy;
  return {
    ...game,
    /** No verdict came. */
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
