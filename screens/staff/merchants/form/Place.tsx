import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { DEFAULT_REGION, MerchantMap } from '../../../../member-frame/cards/MerchantMap';
import { TextLink } from '../../../../member-frame/kit/forms/TextLink';
import { getCoords } from '../../../../member-frame/kit/location';
import { Field } from '../../../../member-frame/kit/portal';
import { useAction } from '../../../../member-frame/kit/useAction';
import { bvAlert } from '../../../../services/alert';
import { c, radius, space, type } from '../../../../theme/tokens';
import type { MerchantForm } from './values';

/** Where the business is: in words, and as a pin on the map. */
export function Place({ form }: { form: MerchantForm }) {
  const { value: pin, onChange: setPin, error, ref } = form.field('pin');
  const [isOpen, open] = useState(false);
  // The map opens anew where the phone is; a tap on it leaves it as it lies.
  const [found, setFound] = useState(0);
  const locating = useAction(async () => {
    const { coords } = await getCoords(true);
    if (!coords) {
      bvAlert('Location unavailable', 'Allow location access, or tap the map to place the shop.');
      return;
    }
    setPin(coords);
    setFound((count) => count + 1);
  });
  const name = form.values.name.trim() || 'Here';
  return (
    <View ref={ref}>
      <Field
        {...form.text('address')}
        label="Business location"
        required
        placeholder="Street and area"
        error={error}
        right={<TextLink title={isOpen ? 'Close map' : 'Use map'} onPress={() => open(!isOpen)} />}
      />
      <View style={styles.line}>
        <Text style={[type.small, styles.pin]}>
          {pin ? `Pinned at ${pin.lat.toFixed(5)}, ${pin.lng.toFixed(5)}` : 'Not pinned yet'}
        </Text>
        <TextLink title="Use my location" disabled={locating.busy} onPress={locating.run} />
      </View>
      {isOpen && (
        <>
          <View style={styles.map}>
            <MerchantMap
              key={found}
              merchants={pin ? [{ id: -1, name, ...pin, addressText: undefined }] : []}
              initialRegion={{ ...DEFAULT_REGION, ...pin }}
              glyphFor={() => '📍'}
              onSelect={() => {}}
              onRegionChange={() => {}}
              onPick={setPin}
            />
          </View>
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
  map: {
    height: 280,
    overflow: 'hidden',
    borderRadius: radius.md,
    backgroundColor: c.chip,
  },
  hint: { marginTop: space.xs, marginBottom: space.md },
});
