import { useLayoutEffect } from 'react';
import type { Id } from '@/api/methods/route';
import { type CrashGame, crashGames } from '@/member-frame/data/crashGames';
import { useAction } from '@/member-frame/kit/useAction';
import { useIsSending } from '@/member-frame/kit/useLostRequest';
import { isBlindTap } from '@/platform/tapRule';
import { useUnfinished } from '@/services/unfinishedItems';
import {
  bankGame,
  pushGame,
  requestNameOf,
  runOutOfTime,
  sendAnswer,
  startCountdown,
} from './moves';

/**
 * Returns a crash game and its moves. The phone counts down, and the server marks the answers and
 * pays.
 */
export function useRun(firstGame: CrashGame) {
  const game = useUnfinished(crashGames, firstGame.id) ?? firstGame;
  // Before the first paint, so that no wrong time is visible for a moment.
  useLayoutEffect(() => startCountdown(firstGame), [firstGame]);
  const answering = useAction(sendAnswer, { alert: 'Error', failure: 'Failed to submit answer' });
  const pushing = useAction(pushGame, { alert: 'Error', failure: 'Failed to continue' });
  const banking = useAction(bankGame, {
    alert: { refused: 'Not cashed out', failed: 'Error' },
    failure: 'Failed to cash out',
  });
  // The request may be from an earlier visit to the page.
  const isSending = useIsSending(requestNameOf(game));
  const isPushing = pushing.busy;
  const isBanking = banking.busy;
  return {
    ...game,
    /** The reply to the answer was lost. */
    isReplyLost: game.phase === 'answered' && (!isSending || isPushing || isBanking),
    isSending,
    isPushing,
    isBanking,
    answer: (answerId: Id) => void (isSending || answering.run(game, answerId)),
    onTimeUp: () => void runOutOfTime(game),
    push: () => void (isSending || isBlindTap() || pushing.run(game)),
    bank: () => void (isSending || isBlindTap() || banking.run(game)),
  };
}

export type Run = ReturnType<typeof useRun>;
