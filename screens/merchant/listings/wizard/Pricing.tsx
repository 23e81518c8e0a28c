import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row } from '../../../../member-frame/kit';
import { useOnto } from '../../../../member-frame/kit/forms/useOnto';
import { useTyped } from '../../../../member-frame/kit/forms/useTyped';
import { MerchantHead } from '../../../../member-frame/kit/portal';
import { Icon } from '../../../../platform/Icon';
import { c, radius, type } from '../../../../theme/tokens';
import type { Navigate } from '../../../../utils/routes';
import { type Listing, type WorkspaceMerchant, workspaceApi } from '../../calls';
import { PartHeading, StepBar } from '../../kit';
import { DraftLink } from './DraftLink';
import { FulfilmentFields } from './FulfilmentFields';
import { PriceFields } from './PriceFields';
import { atFirst, checked, valuesOf } from './prices';
import { StockFields } from './StockFields';
import { useSaver } from './useSaver';

interface PricingProps {
  merchant: WorkspaceMerchant;
  listing: Listing;
  onNavigate: Navigate;
}

/** The second step: what it costs, how many there are, and how customers get it. */
export function Pricing({ merchant, listing, onNavigate }: PricingProps) {
  const { store } = merchant;
  const entriesOf = (one: Listing) => atFirst(one, store);
  const [entries, change, forget] = useTyped(() => entriesOf(listing));
  const onto = useOnto(listing, entriesOf);
  const saver = useSaver();
  const isProduct = listing.type === 'product';
  const found = checked(entries);
  const save = (then: () => void) =>
    saver.run(async () => {
      const now = await workspaceApi.listing(listing.id);
      const saved = await workspaceApi.save(listing.id, valuesOf(onto(now, entries), now));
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

      <PriceFields entries={entries} found={found} change={change} />
      {isProduct && <StockFields entries={entries} found={found} change={change} />}
      <FulfilmentFields store={store} entries={entries} change={change} />

      <PartHeading text="Availability" />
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
        status={(saver.saved ?? listing).status}
        ready={found.ready}
        busy={saver.busy}
        saved={saver.saved !== undefined}
        onPress={() => save(() => {})}
      />
    </>
  );
}

const styles = StyleSheet.create({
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
  always: { gap: 8, marginBottom: 4 },
});
