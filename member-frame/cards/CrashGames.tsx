import { useState } from 'react';
import { useAllUnfinished } from '../../services/unfinishedItems';
import { useMoney } from '../../utils/currency';
import { pluralize } from '../../utils/pluralize';
import type { Navigate } from '../../utils/routes';
import { serverNow } from '../../utils/time';
import {
  type CrashGame,
  crashGames,
  isOver,
  lastsUntil,
  MAY_BE_BANKED,
  mayBeEnded,
} from '../data/crashGames';
import { Notice } from '../kit/Notice';
import { useCountdown } from '../kit/useCountdown';

/** Lists the crash games that the member has left, so that they can continue. */
export const CrashGames = ({ go }: { go: Navigate }) =>
  useAllUnfinished(crashGames)
    .filter((game) => !isOver(game))
    .map((game) => <OpenGame key={game.id} game={game} go={go} />);

function OpenGame({ game, go }: { game: CrashGame; go: Navigate }) {
  const { fmtWalletUSD } = useMoney();
  const [now] = useState(serverNow);
  const { id, stake, phase, question, worth, lost } = game;
  const until = lastsUntil(game);
  const seconds = useCountdown(until);
  if (until !== undefined && seconds === 0) return null;
  const isLong = mayBeEnded(game, now);
  const mayBeBanked = lost.includes('bank') || (isLong && phase !== 'question');

  function standing(): string {
    if (mayBeBanked) return MAY_BE_BANKED;
    if (isLong) return 'The time to answer may be over.';
    if (question && phase === 'question' && until)
      return `${pluralize(seconds, 'second')} left to answer.`;
    const canBank = phase === 'deciding' && lost.length === 0;
    return canBank ? `You can bank ${fmtWalletUSD(worth)}.` : 'Tap to open it.';
  }
  return (
    <Notice
      tone="orange"
      icon="play-circle"
      title={`Your ${fmtWalletUSD(stake)} crash game ${mayBeBanked || isLong ? 'may be over' : 'isn’t over'}`}
      text={standing()}
      onPress={() => go('crash-play', { gameId: id, stake })}
    />
  );
}
