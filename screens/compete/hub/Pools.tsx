import { ListRow } from '../../../member-frame/kit/ListRow';
import { useMoney } from '../../../utils/currency';
import { Loaded } from './pieces';
import type { ViewProps } from './views';

export default function PoolsView({ hub }: ViewProps) {
  const { fmtWalletUSD } = useMoney();
  return (
    <Loaded state={hub.pools} failed="Could not load">
      {(pools) =>
        pools.map(({ id, name, fee }) => (
          <ListRow key={id} title={name} value={fmtWalletUSD(fee)} />
        ))
      }
    </Loaded>
  );
}
