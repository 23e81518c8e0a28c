/*
 * Lets staff enter the address as text and set the pin by tapping a map or using the phone's
 * position. Both ways of pinning write to the same `pin` field of the form. The address and the
 * pin are separate values, so changing one leaves the other as it is.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { PinMap, pinText, usePinHere } from '@/member-frame/cards/PinMap';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Field } from '@/member-frame/kit/portal';
import { space, type } from '@/theme/tokens';
import type { MerchantForm } from './values';

/** Where the business is, as an address and as a pin on the map. */
export function Place({ form }: { form: MerchantForm }) {
  // The pin has no input of its own, so its error is shown at the address field, and its `ref` is
  // on the view around the whole block.
  const { value: pin, onChange: setPin, error, ref } = form.field('pin');
  const [isOpen, setOpen] = useState(false);
  // A new key moves the map to the phone's position. After a tap, the map stays where it is.
  const [mapKey, setMapKey] = useState(0);
  const locating = usePinHere(pin, (position) => {
    setPin(position);
    // Counting up, for example from 0 to 1, makes React mount a new map that starts at the
    // position set just before.
    setMapKey((count) => count + 1);
  });
  // Labels the pin on the map. A name of spaces counts as empty and gives "Here".
  const name = form.values.name.trim() || 'Here';
  return (
    <View ref={ref}>
      <Field
        {...form.text('address')}
        label="Business location"
        required
        placeholder="Street and area"
        error={error}
        right={
          <TextLink title={isOpen ? 'Close map' : 'Use map'} onPress={() => setOpen(!isOpen)} />
        }
      />
      <View style={styles.line}>
        <Text style={[type.small, styles.pin]}>{pinText(pin)}</Text>
        <TextLink title="Use my location" disabled={locating.busy} onPress={locating.run} />
      </View>
      {isOpen && (
        <>
          <PinMap key={mapKey} position={pin} name={name} onPin={setPin} />
          <Text style={[type.small, styles.hint]}>Tap the map where the shop is.</Text>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginBottom: space.sm,
  },
  pin: { flexShrink: 1 },
  hint: { marginTop: space.xs, marginBottom: space.md },
});
