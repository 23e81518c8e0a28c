/*
 * Shows the stock of one listing and lets the merchant change the quantity and the low-stock alert
 * in place. One optional entry serves as both the draft and the open state: undefined means that
 * the editor is closed. The useStock hook keeps the current count, and each typed quantity is
 * stored with the count it was typed against, so that a save can be rebased. After a save, the
 * count is updated, the editor closes and the parent is told.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row } from '@/member-frame/kit';
import { MAY_BE_SAVED } from '@/member-frame/kit/forms/useRebasedStock';
import { Field } from '@/member-frame/kit/portal';
import { useAction } from '@/member-frame/kit/useAction';
import { useNewHeading } from '@/platform/tapRule';
import { type ListingDetail, workspaceApi } from '@/screens/merchant/calls';
import { c, type } from '@/theme/tokens';
import { onlyDigits } from '@/utils/typed';
import { useStock } from './useStock';

interface StockCardProps {
  listing: ListingDetail;
  /**
   * Blocks saving only; the merchant can still open the editor, type and cancel.
   */
  disabled: boolean;
  onSaved: () => void;
}

/**
 * Holds both fields as typed text, so that either can be empty for a moment. Typing a quantity
 * renews `before` along with `left`, while typing an alert leaves the pair alone; the two must
 * stay matched, because saving uses them together.
 */
interface StockEntry {
  left: string;
  /** How many were in stock when `left` was typed. */
  before: number | undefined;
  alert: string;
}

/**
 * Shared by the visible heading and the useNewHeading call, so the two cannot drift apart.
 */
const TITLE = 'Inventory';

export function StockCard({ listing, disabled, onSaved }: StockCardProps) {
  const { id, trackStock, lowStockThreshold } = listing;
  const [entry, setEntry] = useState<StockEntry>();
  // A count handed over by the hook replaces the typed quantity and its base together. The
  // `previous &&` keeps a closed editor closed, since there is no entry to update then.
  const stock = useStock(listing, (left) =>
    setEntry((previous) => previous && { ...previous, left: String(left), before: left }),
  );
  // Sends what rebaseStock makes of the typed quantity and its base, not the typed text itself. An
  // empty alert is sent as undefined, but "0" is a non-empty text and goes out as the number 0.
  const saving = useAction(
    ({ left, before, alert }: StockEntry) =>
      stock.save((_latest, rebaseStock) =>
        workspaceApi.updateStock(id, rebaseStock(left, before), alert ? Number(alert) : undefined),
      ),
    {
      alert: 'Stock not saved',
      failure: 'Try again.',
      onDone({ stockQty }) {
        // The hook takes the saved quantity before the editor closes, rounded to a whole number as
        // on the card: 11.6 counts as 12.
        stock.countFrom(Math.round(stockQty));
        setEntry(undefined);
        onSaved();
      },
    },
  );
  useNewHeading(entry && TITLE);
  // Uses ?? so that a known count of 0 stands: with stock.left at 0 and a loaded quantity of 4,
  // the card says "Out of stock". The loaded quantity serves only while the hook has no count. The
  // text turns red at the threshold itself, so 5 left with a threshold of 5 is already red.
  // Opening the editor fills in this number, and suggests an alert of 5 where the threshold is 0.
  const left = stock.left ?? Math.round(listing.stockQty);
  const stockText = left > 0 ? `${left} in stock` : 'Out of stock';
  return (
    <Card>
      <Heading>{TITLE}</Heading>
      <Text style={[styles.line, trackStock && left <= lowStockThreshold && styles.short]}>
        {trackStock ? stockText : 'Not tracked'}
      </Text>
      {trackStock && <Text style={type.small}>{`Notify at ${lowStockThreshold}`}</Text>}
      {entry ? (
        <View style={styles.editor}>
          <Row style={styles.pair}>
            <Field
              label="Quantity"
              aria-label="Stock quantity"
              keyboardType="number-pad"
              editable={!saving.busy}
              value={entry.left}
              onChangeText={(text) =>
                setEntry({ ...entry, left: onlyDigits(text), before: stock.left })
              }
              style={styles.half}
            />
            <Field
              label="Low-stock alert"
              keyboardType="number-pad"
              editable={!saving.busy}
              value={entry.alert}
              onChangeText={(text) => setEntry({ ...entry, alert: onlyDigits(text) })}
              style={styles.half}
            />
          </Row>
          {stock.mayBeSaved && <Text style={type.small}>{MAY_BE_SAVED}</Text>}
          <Text style={type.small}>Zero shows the listing as out of stock; it is not removed.</Text>
          <Row style={styles.pair}>
            <Button
              title="Cancel"
              variant="secondary"
              onPress={() => setEntry(undefined)}
              style={styles.half}
            />
            <Button
              title={saving.busy ? 'Saving…' : 'Save stock'}
              disabled={disabled || saving.busy || !entry.left}
              onPress={() => saving.run(entry)}
              style={styles.half}
            />
          </Row>
        </View>
      ) : (
        <Button
          title="Update stock"
          variant="secondary"
          onPress={() =>
            setEntry({
              left: String(left),
              before: stock.left,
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
