/*
 * Provides the photo, price, stock, VAT and fulfilment controls of the form for a live listing.
 * The components hold no values of their own: they draw the entries or the picker they are given
 * and report an edit through the change callback, so what is typed comes back to them as a prop.
 * Amounts and counts pass through a text filter before they are reported. What the shop or the
 * type of listing doesn't offer is either hidden or can't be switched on.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { Button, Row } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Field, type PickedPhotos, SwitchRow } from '@/member-frame/kit/portal';
import { Picture } from '@/platform/Picture';
import type { WorkspaceMerchant } from '@/screens/merchant/calls';
import { Choice } from '@/screens/merchant/kit';
import { hasPickup } from '@/screens/merchant/listings/wizard/prices';
import { radius, type } from '@/theme/tokens';
import { onlyDigits, toAmountText } from '@/utils/typed';
import type { Entries } from './changes';

/** The groups of fields in the form of a live listing. */

export function PhotoField({ picker, photoUrl }: { picker: PickedPhotos; photoUrl?: string }) {
  // The first picked photo takes the place of the stored one in the preview, before anything is
  // uploaded. Without a pick, cover is undefined and the stored address is used. It also decides
  // whether the hint warns that the current photos will be replaced.
  const [cover] = picker.photos;
  return (
    <Row style={styles.photos}>
      <Picture source={cover?.data ?? mediaSource(photoUrl)} style={styles.photo} />
      <View style={styles.change}>
        <Button
          title="Change photo"
          icon="images-outline"
          variant="secondary"
          busy={picker.busy}
          onPress={picker.choose}
        />
        <TextLink title="Take a photo" disabled={picker.busy} onPress={picker.take} />
        <Text style={styles.hint}>
          {`JPG or PNG · max 5 MB${cover ? ' · replaces the current photos' : ''}`}
        </Text>
      </View>
    </Row>
  );
}

interface FieldsProps {
  entries: Entries;
  /**
   * Receives just the fields that changed, so the owner has to merge them into the other entries
   * instead of replacing the whole set.
   */
  change: (changes: Partial<Entries>) => void;
}

/**
 * The entries don't say what type of listing they belong to, so the caller passes it in. Anything
 * but a product is left with the price and the VAT switch.
 */
export function PriceFields({ entries, isProduct, change }: FieldsProps & { isProduct: boolean }) {
  // Turning tracking off hides the quantity and the alert but leaves their texts in the entries.
  // Turning it on again brings back the numbers that were there, rather than empty fields.
  const isStockTracked = isProduct && entries.tracked;
  return (
    <>
      <Row style={styles.pair}>
        <Field
          label="Price (KSh)"
          keyboardType="decimal-pad"
          value={entries.price}
          onChangeText={(typed) => change({ price: toAmountText(typed, 2) })}
          style={styles.half}
        />
        {isStockTracked && (
          <Field
            label="Stock quantity"
            keyboardType="number-pad"
            value={entries.left}
            onChangeText={(typed) => change({ left: onlyDigits(typed) })}
            style={styles.half}
          />
        )}
      </Row>
      {isStockTracked && (
        <Field
          label="Low-stock alert (items)"
          keyboardType="number-pad"
          value={entries.alert}
          onChangeText={(typed) => change({ alert: onlyDigits(typed) })}
        />
      )}
      {isProduct && (
        <SwitchRow
          label="Track stock"
          isOn={entries.tracked}
          onChange={(isTracked) => change({ tracked: isTracked })}
        />
      )}
      <SwitchRow
        label="Price includes VAT"
        sub={entries.vatIncluded ? 'Customers pay the price shown.' : 'Checkout adds VAT at 16%.'}
        isOn={entries.vatIncluded}
        onChange={(vatIncluded) => change({ vatIncluded })}
      />
    </>
  );
}

/** Pickup and delivery, if the store offers them. */
export function FulfilmentChoices({
  entries,
  store,
  change,
}: FieldsProps & Pick<WorkspaceMerchant, 'store'>) {
  // The subtitles follow the store and the selection follows the entries, so a listing can show
  // pickup as selected although the store has it off. It can then still be deselected, but not
  // selected again.
  const { fulfilDelivery } = store;
  return (
    <View style={styles.ways}>
      <Choice
        tile
        multiple
        icon="bag-handle-outline"
        title="Pickup"
        sub={hasPickup(store) ? 'Available for pickup' : 'Off for your store'}
        selected={entries.pickup}
        onPress={() => (hasPickup(store) || entries.pickup) && change({ pickup: !entries.pickup })}
      />
      <Choice
        tile
        multiple
        icon="bicycle-outline"
        title="Delivery"
        sub={fulfilDelivery ? 'Available for delivery' : 'Off for your store'}
        selected={entries.delivery}
        onPress={() => fulfilDelivery && change({ delivery: !entries.delivery })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  photos: { alignItems: 'flex-start', gap: 14, marginBottom: 12 },
  photo: { width: 110, height: 110, borderRadius: radius.md },
  change: { flex: 1 },
  hint: { ...type.small, textAlign: 'center' },
  pair: { alignItems: 'flex-start', gap: 10 },
  half: { flex: 1 },
  ways: { flexDirection: 'row', gap: 12 },
});
