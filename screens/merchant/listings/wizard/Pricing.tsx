import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row } from '../../../../member-frame/kit';
import { useTyped } from '../../../../member-frame/kit/forms/useTyped';
import { Check, Field, MerchantHead, Select, SwitchRow } from '../../../../member-frame/kit/portal';
import { Icon } from '../../../../platform/Icon';
import { c, radius, type } from '../../../../theme/tokens';
import type { Navigate } from '../../../../utils/routes';
import { type Listing, type WorkspaceMerchant, workspaceApi } from '../../calls';
import { Heading, StepBar, Tip } from '../../kit';
import { PREP_OPTIONS } from '../../texts';
import { DraftLink } from './DraftLink';
import { atFirst, checked, deliveryLine, type Entries, valuesOf, vatLine } from './prices';
import { useSaver } from './useSaver';

interface PricingProps {
  merchant: WorkspaceMerchant;
  listing: Listing;
  onNavigate: Navigate;
}

/** The second step: what it costs, how many there are, and how customers get it. */
export function Pricing({ merchant, listing, onNavigate }: PricingProps) {
  const { store } = merchant;
  const [entries, setEntries, forget] = useTyped(() => atFirst(listing, store));
  const saver = useSaver();
  const isProduct = listing.type === 'product';
  const { price, was, vatIncluded, tracked, left, alert, sku, pickup, delivery, prep } = entries;
  const found = checked(entries);
  const change = (some: Partial<Entries>) => setEntries((now) => ({ ...now, ...some }));
  const save = (then: () => void) =>
    saver.run(async () => {
      const saved = await workspaceApi.save(listing.id, valuesOf(entries, listing));
      forget();
      return saved.listing;
    }, then);

  return (
    <>
      <StepBar step={2} label="Pricing" />
      <View style={styles.head}>
        <MerchantHead
          title="Pricing and availability"
          sub="Set the price, stock and how customers can receive this item."
        />
      </View>
      <View style={styles.summary}>
        <Icon name={isProduct ? 'cube-outline' : 'construct-outline'} size={24} color={c.green} />
        <View style={styles.words}>
          <Text numberOfLines={1} style={type.h3}>
            {listing.name}
          </Text>
          <Text style={type.small}>
            {`${isProduct ? 'Product' : 'Service'} · ${listing.category}`}
          </Text>
        </View>
        <Row style={styles.complete}>
          <Icon name="checkmark-circle" size={16} color={c.greenDark} />
          <Text style={styles.completeText}>Details complete</Text>
        </Row>
      </View>

      <Heading text="Price" />
      <Card>
        <Row style={styles.pair}>
          <Field
            label="Selling price (KSh)"
            required
            keyboardType="decimal-pad"
            value={price}
            onChangeText={(typed) => change({ price: typed })}
            error={found.priceError}
            style={styles.half}
          />
          <Field
            label="Compare-at price (optional)"
            keyboardType="decimal-pad"
            value={was}
            onChangeText={(typed) => change({ was: typed })}
            placeholder={found.price > 0 ? `e.g. ${Math.round(found.price * 1.1)}` : ''}
            error={found.wasError}
            style={styles.half}
          />
        </Row>
        <Text style={type.small}>
          Use a compare-at price only when showing a genuine reduced price.
        </Text>
        <SwitchRow
          label="Price includes VAT"
          sub={vatLine(vatIncluded, found.price)}
          on={vatIncluded}
          onChange={(on) => change({ vatIncluded: on })}
        />
      </Card>

      {isProduct && (
        <>
          <Heading text="Inventory" />
          <Card>
            <SwitchRow
              label="Track stock"
              sub="Monitor stock levels for this item"
              on={tracked}
              onChange={(on) => change({ tracked: on })}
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
                    error={found.leftError}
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
                name={found.stock === 'Out of stock' ? 'warning-outline' : 'checkmark-circle'}
                size={18}
                color={found.stock === 'Out of stock' ? c.red : c.green}
              />
              <Text style={[styles.state, found.stock === 'Out of stock' && styles.out]}>
                {found.stock}
              </Text>
            </Row>
          </Card>
        </>
      )}

      <Heading text="Customer fulfilment" />
      <Card>
        {store.fulfilPickup ? (
          <Check
            on={pickup}
            label="Pickup"
            sub="Customers collect from your shop"
            onPress={() => change({ pickup: !pickup })}
          />
        ) : (
          <Text style={styles.note}>Pickup is off for your store.</Text>
        )}
        {store.fulfilDelivery ? (
          <Check
            on={delivery}
            label="Delivery"
            sub={deliveryLine(store)}
            onPress={() => change({ delivery: !delivery })}
          />
        ) : (
          <Text style={styles.note}>
            Delivery is off for your store. Contact Brivano support to turn it on.
          </Text>
        )}
        <Select
          label="Preparation time"
          value={prep}
          options={PREP_OPTIONS}
          style={styles.prep}
          onChange={(minutes) => change({ prep: minutes })}
        />
        {delivery && (
          <Tip
            icon="information-circle-outline"
            text="Delivery fees are calculated from your store delivery settings."
          />
        )}
      </Card>

      <Heading text="Availability" />
      <Card>
        <Row style={styles.always}>
          <Icon name="radio-button-on" size={20} color={c.green} />
          <Text style={type.h3}>Always available</Text>
        </Row>
        <Text style={type.small}>You can pause this listing anytime.</Text>
      </Card>

      <Button
        title={saver.busy ? 'Saving…' : 'Continue to review'}
        disabled={!found.ready || saver.busy}
        onPress={() => save(() => onNavigate('merchant-listing-review', { itemId: listing.id }))}
      />
      <DraftLink
        status={listing.status}
        ready={found.ready}
        busy={saver.busy}
        saved={saver.saved}
        onPress={() => save(() => {})}
      />
    </>
  );
}

const styles = StyleSheet.create({
  prep: { marginTop: 8 },
  head: { marginTop: 14 },
  summary: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 10,
    marginBottom: 14,
    padding: 12,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  words: { flexGrow: 1, flexShrink: 1, flexBasis: 140 },
  complete: { gap: 4 },
  completeText: { fontSize: 13, fontWeight: '700', color: c.greenDark },
  pair: { alignItems: 'stretch', gap: 10 },
  half: { flex: 1 },
  note: { ...type.small, marginBottom: 10 },
  stock: { gap: 8, marginTop: 4 },
  state: { fontSize: 14, fontWeight: '700', color: c.green },
  out: { color: c.red },
  always: { gap: 8, marginBottom: 4 },
});
