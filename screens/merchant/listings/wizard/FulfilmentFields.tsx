/*
 * Shows the fulfilment choices of a listing, limited by what its store offers. The store decides
 * whether pickup and delivery can be ticked at all, while the entries hold what this listing uses.
 * Nothing is kept here: each press passes a partial change to the parent, which renders the group
 * again with the new entries.
 */
import { StyleSheet, Text } from 'react-native';
import { Card, Row } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Check, Select } from '@/member-frame/kit/portal';
import { PartHeading, Tip } from '@/screens/merchant/kit';
import { PREP_OPTIONS } from '@/screens/merchant/texts';
import { type } from '@/theme/tokens';
import { deliveryLine, type FieldsProps, hasPickup, type Store } from './prices';

/**
 * Leaves out the checks because this group shows no error of its own. `checkEntries` still needs
 * pickup or delivery to be ticked before the step counts as ready.
 */
interface FulfilmentFieldsProps extends Omit<FieldsProps, 'checks'> {
  store: Store;
  /** Opens the page where the owner turns delivery on. Undefined for the shop's staff. */
  onDelivery: (() => void) | undefined;
}

/** Pickup and delivery, if the store offers them. */
export function FulfilmentFields({
  store,
  entries: { pickup, delivery, prep },
  change,
  onDelivery,
}: FulfilmentFieldsProps) {
  // A store with both flags off still gets the pickup box, since `hasPickup` is true whenever
  // delivery is off. Such a store sees a box for pickup and a note for delivery.
  return (
    <>
      <PartHeading text="Customer fulfilment" />
      <Card>
        {hasPickup(store) ? (
          <Check
            isOn={pickup}
            label="Pickup"
            sub="Customers collect from your shop"
            onPress={() => change({ pickup: !pickup })}
          />
        ) : (
          <Text style={styles.note}>Pickup is off for your store.</Text>
        )}
        {store.fulfilDelivery ? (
          <Check
            isOn={delivery}
            label="Delivery"
            sub={deliveryLine(store)}
            onPress={() => change({ delivery: !delivery })}
          />
        ) : (
          <>
            <Text style={styles.note}>
              Delivery is off for your store. Contact Brivano support to turn it on.
            </Text>
            {onDelivery && (
              <Row style={styles.link}>
                <TextLink title="Or turn it on yourself" onPress={onDelivery} />
              </Row>
            )}
          </>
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
    </>
  );
}

const styles = StyleSheet.create({
  note: { ...type.small, marginBottom: 10 },
  // Aligns the link with the text above.
  link: { marginLeft: -8 },
  prep: { marginTop: 8 },
});
