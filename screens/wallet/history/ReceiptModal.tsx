/*
 * Puts a `ReceiptCard` in a dimmed overlay that scrolls when the receipt is higher than the card.
 * `visible` opens and closes the overlay, while the content comes from the last transaction that
 * was given, so the two props need not change together. The close button lies outside the scroll
 * view and stays in place.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import type { WalletTransaction } from '@/member-frame/data/cash';
import { Overlay } from '@/member-frame/kit';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { Icon } from '@/platform/Icon';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { ReceiptCard } from './ReceiptCard';

interface ReceiptModalProps {
  visible: boolean;
  movement: WalletTransaction | undefined;
  onClose: () => void;
}

/** Shows a receipt on top of the list of transactions. */
export function ReceiptModal({ visible, movement, onClose }: ReceiptModalProps) {
  // This hook has to run before the early return, since React needs the same hooks in the same
  // order on each render.
  const lastMovement = useLastDefined(movement);
  // Until a first transaction is given there is nothing to build a receipt from, so the overlay
  // isn't mounted either.
  if (!lastMovement) return null;
  return (
    <Overlay
      open={visible}
      onClose={onClose}
      accessibilityLabel="Receipt"
      dim={0.5}
      style={styles.layer}
    >
      <View style={styles.card}>
        <ScrollView contentContainerStyle={styles.content}>
          <ReceiptCard movement={lastMovement} view="dialog" />
        </ScrollView>
        <Pressable role="button" aria-label="Close" onPress={onClose} style={styles.cross}>
          <Icon name="close" size={24} color={colors.text2} />
        </Pressable>
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  layer: { alignItems: 'center', justifyContent: 'center' },
  card: {
    width: '90%',
    maxWidth: 400,
    maxHeight: '85%',
    overflow: 'hidden',
    borderRadius: radius.lg,
    backgroundColor: colors.bg1,
  },
  content: { padding: space.lg, paddingTop: space.xl },
  cross: {
    position: 'absolute',
    top: 6,
    right: 6,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
