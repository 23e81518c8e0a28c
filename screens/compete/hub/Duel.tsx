import { Button } from '../../../member-frame/kit';
import { useMoney } from '../../../utils/currency';
import { HistoryTable, Loaded, toResult } from './pieces';
import type { ViewProps } from './views';

export default function DuelView({ hub, onNavigate: go }: ViewProps) {
  const money = useMoney();
  return (
    <>
      <Button title="Post an open duel" onPress={() => go('battles-create')} />
      <Loaded state={hub.battles} failed="Could not load your duels.">
        {({ completed }) => (
          <HistoryTable results={completed.map((battle) => toResult(battle, money))} />
        )}
      </Loaded>
    </>
  );
}
