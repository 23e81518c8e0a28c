/*
 * Shows one notice for each game that isn't over, and a press on it opens that game with its id
 * and stake. The text depends on whether banking is still possible or a bank request may already
 * have gone through.
 */
import { useState } from 'react';
import { Notice } from '../../../member-frame/kit/Notice';
import type { Navigate } from '../../../utils/routes';
import { type CrashGame, isOver } from './held';
import { money } from './look';

interface OpenGamesProps {
  games: readonly CrashGame[];
  onNavigate: Navigate;
}

/** Leads back into the games that the member has left, with what there is to bank. */
export function OpenGames({ games, onNavigate: go }: OpenGamesProps) {
  // Read once on mount, so later renders judge the games by the same moment.
  const [now] = useState(Date.now);
  const open = games.filter((game) => !isOver(game, now));
  return open.map(({ id, stake, phase, worth, lost }) => {
    const mayBePaid = lost.includes('bank');
    // No sum is promised once a bank request has been lost.
    const canBank = phase === 'deciding' && !mayBePaid;
    return (
      <Notice
        key={id}
        tone="orange"
        icon="play-circle"
        title={`Your ${money(stake)} game ${mayBePaid ? 'may be paid already' : 'isn’t over'}`}
        text={canBank ? `Bank ${money(worth)}, or push on.` : 'See how it stands.'}
        onPress={() => go('crash-play', { gameId: id, stake })}
      />
    );
  });
}
