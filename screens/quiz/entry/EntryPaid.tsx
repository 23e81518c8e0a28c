/*
 * Shows a toast near the bottom of the screen with the fee taken and the category, then slides it
 * away and reports that it has gone. Two timers run side by side: the first flips the leaving
 * state, which turns the animation round, and the second calls the parent. The parent must then
 * remove the toast, because nothing here unmounts it.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { Eased } from '@/platform/Eased';
import { Icon } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';

const SHOWN_MS = 3200;
const AWAY_MS = 250;
/**
 * Both timers count from the same start, so this has to be the sum: 3200 + 250 = 3450 ms. A
 * smaller value would cut off the slide out of view.
 */
const GONE_MS = SHOWN_MS + AWAY_MS;
const BELOW = { opacity: 0, y: 100 };

interface EntryPaidProps {
  /** In US dollars. */
  amount: number;
  categoryName: string;
  onGone: () => void;
}

/** Says that the fee was taken, and closes automatically. */
export function EntryPaid({ amount, categoryName, onGone }: EntryPaidProps) {
  const { fmtWalletUSD } = useMoney();
  const [isLeaving, setLeaving] = useState(false);
  // Timers, because an animation that is interrupted would never open the round.
  useEffectWhen(true, () => setLeaving(true), SHOWN_MS);
  useEffectWhen(true, onGone, GONE_MS);
  return (
    <Eased
      from={BELOW}
      to={isLeaving ? BELOW : {}}
      ms={isLeaving ? AWAY_MS : 200}
      spring={!isLeaving}
      style={styles.place}
    >
      <LiveRegion role="status" style={styles.toast}>
        <Icon name="checkmark-circle" size={26} color={colors.green} />
        <View style={styles.words}>
          <Text style={styles.title}>Entry Paid!</Text>
          <Text style={styles.text}>{`${fmtWalletUSD(amount)} deducted for ${categoryName}`}</Text>
        </View>
      </LiveRegion>
    </Eased>
  );
}

/**
 * The place ignores touches, so the page under the toast stays usable.
 */
const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    right: 16,
    bottom: 100,
    left: 16,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  toast: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    width: '100%',
    maxWidth: 400,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  words: { flex: 1 },
  title: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: { marginTop: 2, fontSize: 14, color: colors.text2 },
});
