/*
 * Shows a short card of redemptions, or a stand-by view while they load, a message if they fail,
 * or a note if there are none. `Activity` makes that choice and hands a non-empty list to `Rows`,
 * which words each row with `titleOf`. The component loads nothing itself: the caller passes the
 * whole async state and the press handler.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Redemption } from '@/member-frame/data/diamonds';
import { LoadingState } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Loaded } from '@/member-frame/kit/Loaded';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';
import { daysAgo } from '@/utils/dates';
import { pluralize } from '@/utils/pluralize';
import { serverTime } from '@/utils/time';

interface ActivityProps {
  redemptions: AsyncState<Redemption[]>;
  onPress: () => void;
}

/** The last three redemptions. */
export function Activity({ redemptions, onPress }: ActivityProps) {
  // Loading is answered before `Loaded` is reached, so the space held during the wait is the 80
  // set here.
  if (redemptions.loading) return <LoadingState height={80} />;
  return (
    <Loaded load={redemptions} failure="Your activity could not be loaded.">
      {(list) => (list.length === 0 ? <NoActivity /> : <Rows list={list} onPress={onPress} />)}
    </Loaded>
  );
}

function NoActivity() {
  return (
    <View style={[styles.card, styles.empty]}>
      <Icon name="receipt-outline" size={24} color={c.muted} />
      <Text style={styles.emptyText}>Nothing yet. Your first redemption will show up here.</Text>
    </View>
  );
}

/**
 * Takes the first three entries in the order given and doesn't sort, so the list has to arrive
 * newest first. The rows share one handler, so pressing any of them leads to the same place. The
 * first row has no divider, because the card's own border is already there.
 */
function Rows({ list, onPress }: { list: Redemption[]; onPress: () => void }) {
  return (
    <View style={styles.card}>
      {list.slice(0, 3).map((redemption, index) => (
        <Pressable
          key={redemption.id}
          role="button"
          onPress={onPress}
          style={({ pressed }) => [
            styles.row,
            index > 0 && styles.divided,
            pressed && styles.pressed,
          ]}
        >
          <Disc size={36}>
            <Icon name="pricetag-outline" size={18} color={c.green} />
          </Disc>
          <View style={styles.words}>
            <Text numberOfLines={1} style={styles.title}>
              {titleOf(redemption)}
            </Text>
            <View style={styles.line}>
              <Text numberOfLines={1} style={[styles.detail, styles.item]}>
                {redemption.itemName}
              </Text>
              <Text style={styles.detail}>{daysAgo(serverTime(redemption.redeemedAt))}</Text>
            </View>
          </View>
        </Pressable>
      ))}
    </View>
  );
}

/**
 * Only `reversed` gets its own wording; any other state reads as redeemed. For example, 0 diamonds
 * at M1 gives "Redeemed 0 Diamonds at M1", a text that the home screen's test matches.
 */
const titleOf = ({ state, diamondsSpent, merchantName }: Redemption): string =>
  state === 'reversed'
    ? `Got back ${pluralize(diamondsSpent, 'Diamond')} from ${merchantName}`
    : `Redeemed ${diamondsSpent} Diamonds at ${merchantName}`;

/**
 * `item` takes the width that the date leaves, so a long item name is cut short and the date stays
 * readable.
 */
const styles = StyleSheet.create({
  card: { borderWidth: 1, borderColor: c.border, borderRadius: radius.md, overflow: 'hidden' },
  empty: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: space.md },
  emptyText: { flex: 1, fontSize: 13, color: c.muted },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 62, padding: 12 },
  divided: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: c.border },
  pressed: { opacity: 0.7 },
  words: { flex: 1, gap: 2 },
  title: { fontSize: 13, fontWeight: '600', letterSpacing: -0.2, color: c.text },
  line: { flexDirection: 'row', gap: space.sm },
  item: { flex: 1 },
  detail: { fontSize: 12, color: c.muted },
});
