import { StyleSheet } from 'react-native';
import { findLockedWallet, type SubWallet } from '@/member-frame/data/cash';
import { LiveRegionText } from '@/platform/LiveRegion';
import { c } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';

interface LockedRestProps {
  dollars: number;
  /** The sub-wallets that the money is taken from, in this order. */
  wallets: SubWallet[];
}

/** Warns the member if a payment or a payout would lock the rest of a sub-wallet. */
export function LockedRest({ dollars, wallets }: LockedRestProps) {
  const { fmtWalletUSD } = useMoney();
  const lockedWallet = findLockedWallet(dollars, wallets);
  if (!lockedWallet) return null;
  return (
    <LiveRegionText role="status" style={styles.text}>
      {`The other ${fmtWalletUSD(lockedWallet.amount)} will be locked until ${lockedWallet.label} reaches ${fmtWalletUSD(lockedWallet.floor)} again.`}
    </LiveRegionText>
  );
}

const styles = StyleSheet.create({
  text: { marginTop: 6, fontSize: 14, lineHeight: 20, color: c.textSoft },
});
