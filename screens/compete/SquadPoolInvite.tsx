import { idFrom, text } from '../../utils/json';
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
  if (!squadId) return <Entrance code={code} onNavigate={go} onForward={onForward} />;
  return (
    <Held
      squadId={squadId}
      code={code}
      fee={text(params.fee)}
      onNavigate={go}
      onForward={onForward}
    />
  );
}
