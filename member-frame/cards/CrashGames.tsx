/*
 * Turns the member's unfinished crash games into notices that lead back to the game. Games that
 * are already over are filtered out first. Each remaining one gets its own component, because each
 * needs its own countdown hook. A tap passes the game's id and stake to the `crash-play` route.
 */
import { useState } from 'react';
import {
  type CrashGame,
  crashGames,
  endOf,
  isOver,
  MAY_BE_BANKED,
  mayBeEnded,
} from '@/member-frame/data/crashGames';
import { Notice } from '@/member-frame/kit/Notice';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { useAllUnfinished } from '@/services/unfinishedItems';
import { useMoney } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';
import { serverNow } from '@/utils/time';

/** Lists the crash games that the member has left, so that they can continue. */
export const CrashGames = ({ go }: { go: Navigate }) =>
  useAllUnfinished(crashGames)
    .filter((game) => !isOver(game))
    .map((game) => <OpenGame key={game.id} game={game} go={go} />);

function OpenGame({ game, go }: { game: CrashGame; go: Navigate }) {
  const { fmtWalletUSD } = useMoney();
  // `serverNow` is passed as a function, so it runs once, on mount. Later renders by the countdown
  // keep that time.
  const [now] = useState(serverNow);
  const { id, stake, phase, question, worth, lost } = game;
  const endsAt = endOf(game);
  const seconds = useCountdown(endsAt);
  // The notice disappears when its countdown reaches 0. Without an end time, the seconds are
  // ignored and it stays.
  if (endsAt !== undefined && seconds === 0) return null;
  const mayBeOver = mayBeEnded(game, now);
  const mayBeBanked = lost.includes('bank') || (mayBeOver && phase !== 'question');

  // The order matters: doubt about banking comes first, then doubt about the time. Only then is a
  // countdown or an amount stated as fact.
  function describeState(): string {
    if (mayBeBanked) return MAY_BE_BANKED;
    if (mayBeOver) return 'The time to answer may be over.';
    if (question && phase === 'question' && endsAt)
      return `${pluralize(seconds, 'second')} left to answer.`;
    // A non-empty `lost` rules out the offer to bank.
    const canBank = phase === 'deciding' && lost.length === 0;
    return canBank ? `You can bank ${fmtWalletUSD(worth)}.` : 'Tap to open it.';
  }
  return (
    <Notice
      tone="orange"
      icon="play-circle"
      title={`Your ${fmtWalletUSD(stake)} crash game ${mayBeBanked || mayBeOver ? 'may be over' : 'isn’t over'}`}
      text={describeState()}
      onPress={() => go('crash-play', { gameId: id, stake })}
    />
  );
}
