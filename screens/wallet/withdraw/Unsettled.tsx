/*
 * Runs payout.look once when it mounts and again on each press of the button, then shows one of
 * three results. A found payout gives a notice that it was made, one that still waits gives a
 * notice with a retry, and otherwise nothing is rendered. The found payout is kept in local state,
 * so its notice doesn't depend on payout.waits.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '../../../member-frame/kit';
import { Notice } from '../../../member-frame/kit/Notice';
import { useAction } from '../../../member-frame/kit/useAction';
import { space } from '../../../theme/tokens';
import { useMoney } from '../../../utils/currency';
import type { PayoutParams } from '../../../utils/routes/wallet';
import type { usePayout } from './usePayout';

interface UnsettledProps {
  payout: ReturnType<typeof usePayout>;
  onFound: () => void;
  /**
   * Gets the payout that was found, not the one that waits.
   */
  onProof: (paid: PayoutParams) => void;
}

/** Tells what became of a payout whose answer never came, and looks for it when the page opens. */
export function Unsettled({ payout, onFound, onProof }: UnsettledProps) {
  const { fmtWalletUSD } = useMoney();
  const { waits } = payout;
  const [paid, setPaid] = useState<PayoutParams>();
  const looking = useAction(async () => {
    const found = await payout.look();
    // Finding nothing leaves the view as it was, so the member can check again.
    if (!found) return;
    setPaid(found);
    onFound();
  });
  // An effect event sees the latest looking without being a dependency, so the empty list below
  // stays right and a render doesn't start another search.
  const look = useEffectEvent(() => looking.run());
  useEffect(() => void look(), []);

  // Tested before waits, so a found payout wins even if waits is still set.
  if (paid) {
    return (
      <Notice
        icon="checkmark-circle"
        title={`Your payout of ${fmtWalletUSD(paid.amount)} was made`}
        text="Its answer had been lost on the way. It has already left your balance."
      >
        <Button
          title="See the payout"
          variant="secondary"
          onPress={() => onProof(paid)}
          style={styles.button}
        />
      </Notice>
    );
  }
  if (!waits) return null;
  return (
    <Notice
      tone="orange"
      icon="cloud-offline-outline"
      title={`No answer yet about your payout of ${fmtWalletUSD(waits.amount)}`}
      text="We look for it before anything else is paid out, so it can’t be paid twice."
    >
      <Button
        title="Check again"
        variant="secondary"
        busy={looking.busy}
        onPress={looking.run}
        style={styles.button}
      />
    </Notice>
  );
}

const styles = StyleSheet.create({ button: { marginTop: space.sm } });
