import { StyleSheet, Text } from 'react-native';
import { c } from '../../theme/tokens';
import { useMoney } from '../../utils/currency';
import { lockedBy, type SubWallet } from '../data/cash';

interface LockedRestProps {
  dollars: number;
  /** Those that are taken from, in this order. */
  wallets: SubWallet[];
}

/** Warns of what a payment or a payout leaves below the floor of its wallet. */
export function LockedRest({ dollars, wallets }: LockedRestProps) {
  const { fmtWalletUSD } = useMoney();
  const rest = lockedBy(dollars, wallets);
  if (!rest) return null;
  return (
    <Text aria-live="polite" style={styles.text}>
      {`The other ${fmtWalletUSD(rest.amount)} will be locked until ${rest.label} reaches ${fmtWalletUSD(rest.floor)} again.`}
    </Text>
  );
}

const styles = StyleSheet.create({
  text: { marginTop: 6, fontSize: 14, lineHeight: 20, color: c.textSoft },
});
