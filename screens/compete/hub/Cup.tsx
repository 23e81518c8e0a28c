import { EmptyState } from '../../../member-frame/kit';
import { useMoney } from '../../../utils/currency';
import { Loaded, StatsGrid } from './pieces';
import type { ViewProps } from './views';

export default function CupView({ hub }: ViewProps) {
  const { fmtWalletUSD } = useMoney();
  return (
    <Loaded state={hub.cups} failed="Could not load the cup">
      {([cup]) =>
        cup ? (
          <StatsGrid
            stats={[
              { label: 'Entrants', value: cup.players },
              { label: 'Prize pool', value: fmtWalletUSD(cup.prize) },
            ]}
          />
        ) : (
          <EmptyState emoji="🏆" title="No cup running" />
        )
      }
    </Loaded>
  );
}
