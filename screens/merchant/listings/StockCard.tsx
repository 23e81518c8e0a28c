import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row } from '../../../member-frame/kit';
import { MAY_BE_SAVED } from '../../../member-frame/kit/forms/useRebasedStock';
import { Field } from '../../../member-frame/kit/portal';
import { useAction } from '../../../member-frame/kit/useAction';
import { c, type } from '../../../theme/tokens';
import { digits } from '../../../utils/typed';
import { type ListingDetail, workspaceApi } from '../calls';
import { useStock } from './useStock';

interface StockCardProps {
  listing: ListingDetail;
  disabled: boolean;
  onSaved: () => void;
}

interface Typed {
  left: string;
  /** How many were in stock when `left` was typed. */
  found: number | undefined;
  alert: string;
}

const hasEnoughStock = ({ stockState }: ListingDetail) =>
  stockState === 'ok' || stockState === 'untracked';

export function StockCard({ listing, disabled, onSaved }: StockCardProps) {
  const { id, trackStock, stockState, stockQty, lowStockThreshold } = listing;
  const [typed, setTyped] = useState<Typed>();
  const stock = useStock(listing, (left) =>
    setTyped((previous) => previous && { ...previous, left: String(left), found: left }),
  );
  const saving = useAction(
    ({ left, found, alert }: Typed) =>
      stock.save((_live, count) =>
        workspaceApi.updateStock(id, count(left, found), alert ? Number(alert) : undefined),
      ),
    {
      alert: 'Stock not saved',
      failure: 'Try again.',
      onDone() {
        setTyped(undefined);
        onSaved();
      },
    },
  );
  const quantity = Math.round(stockQty);
  const line = stockState === 'out' ? 'Out of stock' : `${quantity} in stock`;
  return (
    <Card>
      <Heading>Inventory</Heading>
      <Text style={[styles.line, !hasEnoughStock(listing) && styles.short]}>
        {trackStock ? line : 'Not tracked'}
      </Text>
      {trackStock && <Text style={type.small}>{`Notify at ${lowStockThreshold}`}</Text>}
      {typed ? (
        <View style={styles.editor}>
          <Row style={styles.pair}>
            <Field
              label="Quantity"
              aria-label="Stock quantity"
              keyboardType="number-pad"
              value={typed.left}
              onChangeText={(text) => setTyped({ ...typed, left: digits(text), found: stock.left })}
              style={styles.half}
            />
            <Field
              label="Low-stock alert"
              keyboardType="number-pad"
              value={typed.alert}
              onChangeText={(text) => setTyped({ ...typed, alert: digits(text) })}
              style={styles.half}
            />
          </Row>
          {stock.mayBeSaved && <Text style={type.small}>{MAY_BE_SAVED}</Text>}
          <Text style={type.small}>Zero shows the listing as out of stock; it is not removed.</Text>
          <Row style={styles.pair}>
            <Button
              title="Cancel"
              variant="secondary"
              onPress={() => setTyped(undefined)}
              style={styles.half}
            />
            <Button
              title={saving.busy ? 'Saving…' : 'Save stock'}
              disabled={disabled || saving.busy || !typed.left}
              onPress={() => saving.run(typed)}
              style={styles.half}
            />
          </Row>
        </View>
      ) : (
        <Button
          title="Update stock"
          variant="secondary"
          onPress={() =>
            setTyped({
              left: String(quantity),
              found: quantity,
              alert: String(lowStockThreshold || 5),
            })
          }
          style={styles.open}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  line: { marginVertical: 4, fontSize: 15, fontWeight: '700', color: c.green },
  short: { color: c.red },
  editor: { gap: 10, marginTop: 10 },
  pair: { gap: 10 },
  half: { flex: 1 },
  open: { marginTop: 10 },
});
