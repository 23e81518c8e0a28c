import { StyleSheet } from 'react-native';
import { LiveRegionText } from '../../platform/LiveRegion';
import { c } from '../../theme/tokens';
import { useMoney } from '../../utils/currency';
import { lockedBy, type SubWallet } from '../data/cash';

interface LockedRestProps {
  dollars: number;
  /** The sub-wallets that the money is taken from, in this order. */
  wallets: SubWallet[];
}

/** Warns the member if a payment or a payout would lock the rest of a sub-wallet. */
export function LockedRest({ dollars, wallets }: LockedRestProps) {
  const { fmtWalletUSD } = useMoney();
  const rest = lockedBy(dollars, wallets);
  if (!rest) return null;
  return (
    <LiveRegionText role="status" style={styles.text}>
      {`The other ${fmtWalletUSD(rest.amount)} will be locked until ${rest.label} reaches ${fmtWalletUSD(rest.floor)} again.`}
    </LiveRegionText>
  );
}

const styles = StyleSheet.create({
  text: { marginTop: 6, fontSize: 14, lineHeight: 20, color: c.textSoft },
});
