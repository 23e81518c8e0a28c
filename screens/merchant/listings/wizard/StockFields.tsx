/*
 * Shows the stock switch, the count with its alert level, the SKU and a line with the resulting
 * state. Edits go to the parent as partial changes, and the state line comes back through the
 * checks.
 */
import { StyleSheet, Text } from 'react-native';
import { Card, Row } from '@/member-frame/kit';
import { Field, SwitchRow } from '@/member-frame/kit/portal';
import { Icon } from '@/platform/Icon';
import { PartHeading } from '@/screens/merchant/kit';
import { c, type } from '@/theme/tokens';
import type { FieldsProps } from './prices';

export function StockFields({ entries, checks, change }: FieldsProps) {
  const { tracked, left, alert, sku } = entries;
  // Depends on the exact wording that `checkEntries` returns, so changing that text there means
  // changing it here. Untracked stock reads “Available” and is never out.
  const isOut = checks.stockText === 'Out of stock';
  // Turning tracking off hides the two number fields but leaves their entries alone, so the same
  // numbers return when it is turned on again. With an alert at 5, a quantity of 4 reads “Low
  // stock”, still in green. An empty quantity counts as 0 and reads “Out of stock”.
  return (
    <>
      <PartHeading text="Inventory" />
      <Card>
        <SwitchRow
          label="Track stock"
          sub="Monitor stock levels for this item"
          isOn={tracked}
          onChange={(isOn) => change({ tracked: isOn })}
        />
        {tracked && (
          <>
            <Row style={styles.pair}>
              <Field
                label="Quantity"
                required
                keyboardType="number-pad"
                value={left}
                onChangeText={(typed) => change({ left: typed })}
                error={checks.leftError}
                style={styles.half}
              />
              <Field
                label="Low stock alert"
                keyboardType="number-pad"
                value={alert}
                onChangeText={(typed) => change({ alert: typed })}
                style={styles.half}
              />
            </Row>
            <Text style={styles.note}>
              You'll see a warning when stock is at or below this number.
            </Text>
          </>
        )}
        <Field
          label="SKU (optional)"
          value={sku}
          onChangeText={(typed) => change({ sku: typed })}
          maxLength={40}
          placeholder="e.g. OIL-1L-001"
        />
        <Row style={styles.stock}>
          <Icon
            name={isOut ? 'warning-outline' : 'checkmark-circle'}
            size={18}
            color={isOut ? c.red : c.green}
          />
          <Text style={[styles.state, isOut && styles.out]}>{checks.stockText}</Text>
        </Row>
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  pair: { alignItems: 'stretch', gap: 10 },
  half: { flex: 1 },
  note: { ...type.small, marginBottom: 10 },
  stock: { gap: 8, marginTop: 4 },
  state: { fontSize: 14, fontWeight: '700', color: c.green },
  out: { color: c.red },
});
