/*
 * Lists the ordered items in one card, each with its photo, name, quantity and total. The discount
 * and diamonds are mentioned only where there are some.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { Card } from '@/member-frame/kit';
import { Picture } from '@/platform/Picture';
import type { MerchantOrderRecord } from '@/screens/merchant/calls';
import { shillings } from '@/screens/merchant/texts';
import { c, radius, type } from '@/theme/tokens';

export function Lines({ lines }: Pick<MerchantOrderRecord, 'lines'>) {
  // The discount is shown as it comes, not multiplied by the quantity: with a quantity of 2 and a
  // unitDiscount of 50, the text names 50 off, not 100. Comparing diamonds with 0 matters too, as
  // a bare 0 before && would be rendered outside a Text, which React Native rejects.
  return (
    <Card style={styles.card}>
      {lines.map(({ id, name, qty, unitDiscount, diamonds, total, photoUrl }) => (
        <View key={id} style={styles.row}>
          <Picture source={mediaSource(photoUrl)} style={styles.photo} />
          <View style={styles.words}>
            <Text style={styles.bold}>{name}</Text>
            <Text style={type.small}>
              {unitDiscount > 0
                ? `Qty ${qty} · \u2212 ${shillings(unitDiscount)} member price`
                : `Qty ${qty}`}
            </Text>
            {diamonds > 0 && (
              <Text style={styles.diamonds}>{`${diamonds} diamonds unlocked the offer`}</Text>
            )}
          </View>
          <Text style={styles.bold}>{shillings(total)}</Text>
        </View>
      ))}
    </Card>
  );
}

/**
 * The words take all the width between photo and total, which keeps the totals at the right edge.
 */
const styles = StyleSheet.create({
  card: { gap: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  photo: { width: 52, height: 52, borderRadius: radius.sm },
  words: { flex: 1, gap: 2 },
  bold: { fontSize: 15, fontWeight: '700', color: c.text },
  diamonds: { fontSize: 12, fontWeight: '600', color: c.green },
});
