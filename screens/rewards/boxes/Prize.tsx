import { StyleSheet, Text, View } from 'react-native';
import { claimGiftBox } from '../../../member-frame/data/giftBoxes';
import { Button, Overlay } from '../../../member-frame/kit';
import { tellFailure } from '../../../member-frame/kit/tellFailure';
import { type Action, useAction } from '../../../member-frame/kit/useAction';
import { useLast } from '../../../member-frame/kit/useLast';
import { colors } from '../../../theme/colors';
import { space } from '../../../theme/tokens';
import { useMoney } from '../../../utils/currency';
import type { Id } from '../../../utils/routes/params';

export interface PrizeProps {
  /** None while nothing is shown. The amount is in US dollars. */
  prize: { boxId: number; amount: number; tier: string } | undefined;
  /** The prize is credited, or the member collects it later. */
  onClose: () => void;
}

const TIERS = [
  [100_000, 'LEGENDARY'],
  [1_000, 'EPIC'],
  [50, 'RARE'],
] as const;

/** For a prize whose tier the server doesn't tell. */
const tierOf = (amount: number): string =>
  TIERS.find(([least]) => amount >= least)?.[1] ?? 'COMMON';

/** The prize of a box that was just opened. It stays until the server has credited it. */
export function Prize({ prize, onClose }: PrizeProps) {
  const shown = useLast(prize);
  const { fmtWalletUSD } = useMoney();
  const claiming: Action<[Id]> = useAction(claimGiftBox, {
    once: { name: 'gift box', told: () => ['your prize', 'collected'], isHarmless: true },
    refused(error) {
      tellFailure('Not collected', error, undefined, [
        { text: 'Later', style: 'cancel', onPress: onClose },
        { text: 'Try again', onPress: collect },
      ]);
      return true;
    },
    done: onClose,
  });
  function collect() {
    if (prize) void claiming.run(prize.boxId);
  }
  return (
    <Overlay
      open={prize !== undefined}
      onClose={collect}
      accessibilityLabel="Your prize"
      dim={0.92}
      style={styles.layer}
    >
      {/* A tap on the words reaches the backdrop, which collects too. */}
      <View style={styles.prize}>
        <Text aria-hidden style={styles.sign}>
          🎉
        </Text>
        <Text style={styles.tier}>{`${shown?.tier || tierOf(shown?.amount ?? 0)} PRIZE`}</Text>
        <Text style={styles.amount}>{fmtWalletUSD(shown?.amount ?? 0)}</Text>
        <Text style={styles.text}>Tap to collect</Text>
      </View>
      <Button
        title="Collect"
        color={colors.green}
        busy={claiming.busy}
        onPress={collect}
        style={styles.button}
      />
    </Overlay>
  );
}

const styles = StyleSheet.create({
  layer: { alignItems: 'center', justifyContent: 'center' },
  prize: { alignItems: 'center', gap: space.md, padding: space.xl, pointerEvents: 'none' },
  sign: { fontSize: 64 },
  tier: { fontSize: 18, fontWeight: '800', letterSpacing: 1, color: colors.gold },
  amount: { fontSize: 40, fontWeight: '800', textAlign: 'center', color: colors.bg1 },
  text: { fontSize: 15, textAlign: 'center', color: colors.bg1 },
  button: { minWidth: 200 },
});
