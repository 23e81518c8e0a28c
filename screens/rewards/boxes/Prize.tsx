/*
 * Shows one uncollected prize at a time in an overlay, and credits it on a tap. Which box is shown
 * isn't stored here: the hook picks it from the boxes kept on the phone. When `collectBox`
 * succeeds it drops the box there, so the hook returns the next one, or undefined, which closes
 * the overlay.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Overlay } from '@/member-frame/kit';
import { showFailure } from '@/member-frame/kit/showFailure';
import { type Action, useAction } from '@/member-frame/kit/useAction';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import type { Id } from '@/utils/routes/params';
import { collectBox, useUncollectedBox } from './openedBoxes';

/**
 * The order matters, because `find` takes the first minimum that is reached: 1,500 is EPIC, and 50
 * itself is already RARE. Below 50 nothing matches, which leaves COMMON.
 */
const TIERS = [
  [100_000, 'LEGENDARY'],
  [1_000, 'EPIC'],
  [50, 'RARE'],
] as const;

/** Returns the tier of a prize for which the server sent none. */
const tierOf = (amount: number): string =>
  TIERS.find(([minimum]) => amount >= minimum)?.[1] ?? 'COMMON';

/** The prize of an opened box, from now or earlier. It stays until the server has credited it. */
export function Prize({ onCollected }: { onCollected: () => void }) {
  // Put-off boxes are only remembered while this component is mounted. They stay stored on the
  // phone, so a new mount offers them again.
  const [laterIds, setLaterIds] = useState<readonly Id[]>([]);
  const box = useUncollectedBox(laterIds);
  // A box that was found open through the server's list has a prize of 0 and an empty tier. The
  // heading is then "YOUR PRIZE", without an amount.
  const { prize: amount = 0, tier = '' } = useLastDefined(box) ?? {};
  const { fmtWalletUSD } = useMoney();
  const claiming: Action<[Id]> = useAction(collectBox, {
    once: { name: 'gift box', describe: () => ['your prize', 'collected'], isHarmless: true },
    onFailure(error) {
      showFailure('Not collected', error, undefined, [
        {
          text: 'Later',
          style: 'cancel',
          // With this id in the list the hook passes over the box, so the overlay moves on to the
          // next prize or closes.
          onPress: () => box && setLaterIds([...laterIds, box.boxId]),
        },
        { text: 'Try again', onPress: collect },
      ]);
      return true;
    },
    onDone: onCollected,
  });
  // The backdrop, the button and "Try again" all end up here. Without a box it does nothing.
  function collect() {
    if (box) void claiming.run(box.boxId);
  }
  // `open` follows the box alone. A tap on the backdrop therefore doesn't dismiss the prize, it
  // starts collecting it.
  return (
    <Overlay
      open={box !== undefined}
      onClose={collect}
      accessibilityLabel="Your prize"
      dim={0.92}
      style={styles.layer}
    >
      {/* A tap on the text reaches the backdrop, which also collects the prize. */}
      <View style={styles.prize}>
        <Text aria-hidden style={styles.sign}>
          🎉
        </Text>
        <Text style={styles.tier}>
          {amount > 0 ? `${tier || tierOf(amount)} PRIZE` : 'YOUR PRIZE'}
        </Text>
        {amount > 0 && <Text style={styles.amount}>{fmtWalletUSD(amount)}</Text>}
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
