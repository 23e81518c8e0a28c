/*
 * Draws one line of an order as a card with its picture, name, prices and offer note. The amounts
 * are only formatted here and nothing is multiplied, so the total is the line's own value. Callers
 * add a control through `right` or wider content through `children`, so the same row serves a
 * fixed list and an editable one.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { USED_OFFER } from '@/member-frame/data/merchants';
import type { OrderLine } from '@/member-frame/data/orders';
import { Card } from '@/member-frame/kit/Card';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius, space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';

interface LineRowProps {
  line: OrderLine;
  /** Shown at the end of the row. */
  right?: ReactNode;
  /** Shown below the row, for what the member can change. */
  children?: ReactNode;
}

export function LineRow({ line, right, children }: LineRowProps) {
  // The quantity is shown with the regular price, as in '2 × KSh 1,100 · kg', and an empty `unit`
  // drops the separator too. A discount therefore shows only in its own row, which needs an amount
  // above 0. Without a photo address the picture gets no label, as the name is already next to it.
  const { name, photoUrl, qty, unit, unitRegular, unitDiscount, offerNote, total } = line;
  return (
    <Card>
      <View style={styles.row}>
        <Picture
          source={mediaSource(photoUrl)}
          fit="contain"
          accessibilityLabel={photoUrl && name}
          style={styles.photo}
          fallback={<Icon name="cube-outline" size={26} color={c.muted} />}
        />
        <View style={styles.words}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text style={type.small}>
            {[`${qty} \u00d7 ${ksh(unitRegular)}`, unit].filter(Boolean).join(' · ')}
          </Text>
          {unitDiscount > 0 && (
            <Text style={styles.saving}>{`Member price on one: save ${ksh(unitDiscount)}`}</Text>
          )}
          {offerNote === 'used' && <Text style={type.small}>{USED_OFFER}</Text>}
          <Text style={styles.total}>{ksh(total)}</Text>
        </View>
        {right}
      </View>
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  photo: { width: 64, height: 64, borderRadius: radius.sm },
  words: { flex: 1, gap: 2 },
  name: { fontSize: 15, fontWeight: '700', color: c.text },
  saving: { fontSize: 13, fontWeight: '700', color: c.green },
  total: { marginTop: space.xs, fontSize: 15, fontWeight: '800', color: c.text },
});
