/*
 * Lists a few redemptions on the wallet screen, or points to the merchants when there are none.
 * Each row shows the item, the merchant and the date, and on the right either what was saved and
 * spent or the word "Reversed". The rows have no detail page of their own: pressing one opens the
 * history as a whole.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { Redemption } from '@/member-frame/data/diamonds';
import { Button, EmptyState } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius, type } from '@/theme/tokens';
import { shortDate } from '@/utils/dates';
import type { Navigate } from '@/utils/routes';
import { serverTime } from '@/utils/time';

/** Shows the last three redemptions. */
export function Recent({ redemptions, go }: { redemptions: Redemption[]; go: Navigate }) {
  // Returns early, so the list below has at least one row.
  if (redemptions.length === 0) {
    return (
      <EmptyState
        icon="receipt-outline"
        title="No redemptions yet"
        hint="Find a merchant and use your diamonds for a discount."
        action={<Button title="Find merchants" onPress={() => go('community-merchants')} />}
      />
    );
  }
  // Takes the first three in the order given and does not sort, so the list has to arrive with the
  // newest first.
  return (
    <View style={styles.list}>
      {redemptions.slice(0, 3).map((redemption) => (
        <RecentRow
          key={redemption.id}
          redemption={redemption}
          onPress={() => go('community-history')}
        />
      ))}
    </View>
  );
}

function RecentRow({ redemption, onPress }: { redemption: Redemption; onPress: () => void }) {
  // The photo is labelled with the item's name only if there is a photo address. Without one the
  // fallback icon is mere decoration, and the name is in the text beside it anyway.
  const { itemName, itemPhotoUrl, merchantName, redeemedAt } = redemption;
  // Without enough room the photo is dropped, fallback icon included, which leaves its width to
  // the texts.
  const hasRoom = useHasRoom(270);
  const at = serverTime(redeemedAt);
  // Without a readable time the merchant stands alone, so neither an invalid date nor a dangling
  // separator appears.
  const detail = Number.isNaN(at) ? merchantName : `${merchantName} · ${shortDate(at)}`;
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      {hasRoom && (
        <Picture
          source={mediaSource(itemPhotoUrl)}
          accessibilityLabel={itemPhotoUrl && itemName}
          style={styles.photo}
          fallback={<Icon name="storefront-outline" size={20} color={c.green} />}
        />
      )}
      <View style={styles.words}>
        <Text numberOfLines={2} style={styles.name}>
          {itemName}
        </Text>
        <Text numberOfLines={1} style={type.small}>
          {detail}
        </Text>
      </View>
      {redemption.state === 'reversed' ? (
        <Text style={type.small}>Reversed</Text>
      ) : (
        <View style={styles.right}>
          <Text style={styles.saved}>{`saved KSh ${redemption.shillingsSaved}`}</Text>
          <View style={styles.spent}>
            <Text style={type.small}>{`−${redemption.diamondsSpent}`}</Text>
            <Gem size={11} />
          </View>
        </View>
      )}
      <Icon name="chevron-forward" size={18} color={c.muted} />
    </Pressable>
  );
}

/**
 * `words` takes the space between the photo and the figures, so long names wrap to their two lines
 * there. `minHeight` rather than a fixed height lets the row grow with them.
 */
const styles = StyleSheet.create({
  list: { marginTop: 4, marginBottom: 24 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 66,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  pressed: { opacity: 0.7 },
  photo: { width: 46, height: 46, borderRadius: radius.sm, backgroundColor: c.greenSoft },
  words: { flex: 1, gap: 2 },
  name: { fontSize: 15, fontWeight: '700', color: c.text },
  right: { alignItems: 'flex-end', gap: 2 },
  saved: { fontSize: 13, fontWeight: '700', color: c.greenDark },
  spent: { flexDirection: 'row', alignItems: 'center', gap: 4 },
});
