import { idFrom, number, text } from '../../utils/json';
import type { ScreenProps } from '../../utils/routes';
import { Entrance } from './squad/Entrance';
import { Held } from './squad/Held';

/** A quiz pool for friends: the way into one by creating it or by its code, or the squad itself. */
export default function SquadPoolInviteScreen({
  params,
  onNavigate: go,
  onForward,
}: Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward'>) {
  const squadId = idFrom(params.squadId);
  const code = text(params.code);
  const known = { code, fee: number(params.fee), onNavigate: go, onForward };
  return squadId ? <Held squadId={squadId} {...known} /> : <Entrance {...known} />;
}
