import { number, text, toNumericId } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { Entrance } from './squad/Entrance';
import { JoinedSquad } from './squad/JoinedSquad';

/** Shows one of the member's squads, or lets them create one or join one with a code. */
export default function SquadPoolInviteScreen({
  params,
  onNavigate: go,
  onForward,
}: Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward'>) {
  const squadId = toNumericId(params.squadId);
  const code = text(params.code);
  const props = { code, fee: number(params.fee), onNavigate: go, onForward };
  return squadId ? <JoinedSquad squadId={squadId} {...props} /> : <Entrance {...props} />;
}
