/*
 * Turns the state of the shop into one banner with an icon, a title and a line of text. Suspension
 * comes first: it overrides whatever isListed says, and it changes the colours as well as the
 * words. Otherwise isListed chooses between the two green variants.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { WorkspaceMerchant } from '@/screens/merchant/calls';
import { IconDisc } from '@/screens/merchant/kit';
import { c, radius, space } from '@/theme/tokens';

interface StoreStateProps {
  shop: WorkspaceMerchant;
}

/** Whether customers can see the shop, and why they can't. */
export function StoreState({ shop: { state, isListed, listedReason } }: StoreStateProps) {
  // Checked again for each part of the banner below, so that icon, colours and words change
  // together.
  const isPaused = state === 'suspended';
  // Just used if the shop is not suspended. A suspended shop with isListed true still reads "Store
  // paused".
  const title = isListed ? 'Store active' : 'Store approved';
  // An unlisted shop shows listedReason as it comes, with no text to fall back on here.
  const text = isListed ? 'Approved and visible to customers' : listedReason;
  return (
    <View style={[styles.state, isPaused && styles.paused]}>
      <IconDisc
        icon={isPaused ? 'pause' : 'storefront-outline'}
        ink={c.white}
        background={isPaused ? c.orange : c.green}
      />
      <View style={styles.words}>
        <Text style={[styles.title, isPaused && styles.pausedTitle]}>
          {isPaused ? 'Store paused' : title}
        </Text>
        <Text style={styles.text}>
          {isPaused ? 'Paused by Brivano. Contact support to reopen.' : text}
        </Text>
      </View>
    </View>
  );
}

/**
 * The paused styles stand after the normal ones in the style arrays, because the later entry wins.
 * They override just the colours.
 */
const styles = StyleSheet.create({
  state: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: space.lg,
    padding: 14,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  paused: { backgroundColor: c.orangeSoft },
  words: { flex: 1, gap: 2 },
  title: { fontSize: 16, fontWeight: '800', color: c.greenDark },
  pausedTitle: { color: c.goldDark },
  text: { fontSize: 13, color: c.textSoft },
});
