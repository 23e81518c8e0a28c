/*
 * Shows the selling price, the compare-at price and the VAT switch. Amounts stay as typed text in
 * the entries, and the numbers and errors come ready-made from the checks.
 */
import { StyleSheet, Text } from 'react-native';
import { Card, Row } from '@/member-frame/kit';
import { Field, SwitchRow } from '@/member-frame/kit/portal';
import { PartHeading } from '@/screens/merchant/kit';
import { type } from '@/theme/tokens';
import { type FieldsProps, vatLine } from './prices';

/**
 * The compare-at example is the price plus a tenth: a price of 1,500 suggests 1650. An empty price
 * reads as 0 and unreadable text as `NaN`; both fail the `> 0` test, so no example appears. The
 * VAT line uses the same number: 1,000 without VAT gives 160 of tax and 1,160 to pay.
 */
export function PriceFields({ entries: { price, was, vatIncluded }, checks, change }: FieldsProps) {
  return (
    <>
      <PartHeading text="Price" />
      <Card>
        <Row style={styles.pair}>
          <Field
            label="Selling price (KSh)"
            required
            keyboardType="decimal-pad"
            value={price}
            onChangeText={(typed) => change({ price: typed })}
            error={checks.priceError}
            style={styles.half}
          />
          <Field
            label="Compare-at price (optional)"
            keyboardType="decimal-pad"
            value={was}
            onChangeText={(typed) => change({ was: typed })}
            placeholder={checks.price > 0 ? `e.g. ${Math.round(checks.price * 1.1)}` : ''}
            error={checks.wasError}
            style={styles.half}
          />
        </Row>
        <Text style={type.small}>
          Use a compare-at price only when showing a genuine reduced price.
        </Text>
        <SwitchRow
          label="Price includes VAT"
          sub={vatLine(vatIncluded, checks.price)}
          isOn={vatIncluded}
          onChange={(isOn) => change({ vatIncluded: isOn })}
        />
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  pair: { alignItems: 'stretch', gap: 10 },
  half: { flex: 1 },
});
