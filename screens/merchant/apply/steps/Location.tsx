import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { DEFAULT_REGION, MerchantMap } from '../../../../member-frame/cards/MerchantMap';
import { Button } from '../../../../member-frame/kit';
import { TextLink } from '../../../../member-frame/kit/forms/TextLink';
import { getCoords } from '../../../../member-frame/kit/location';
import { useAction } from '../../../../member-frame/kit/useAction';
import { Icon } from '../../../../platform/Icon';
import type { Position } from '../../../../platform/types';
import { bvAlert } from '../../../../services/alert';
import { c, radius, space, type } from '../../../../theme/tokens';
import { text } from '../../../../utils/json';
import { Check } from '../widgets/Check';
import { Field } from '../widgets/Field';
import { Label } from '../widgets/Label';
import { Problem } from '../widgets/Problem';
import type { StepProps } from './step';

export function Location({ field, answers, change, application }: StepProps) {
  const { latitude, longitude } = answers;
  const at =
    typeof latitude === 'number' && typeof longitude === 'number'
      ? { lat: latitude, lng: longitude }
      : undefined;
  const pin = ({ lat, lng }: Position) =>
    change({ latitude: lat, longitude: lng, location: undefined });
  return (
    <>
      <Pinned at={at} onPin={pin} />
      <ShopMap at={at} name={text(application.values.name) || 'Your shop'} onPin={pin} />
      <Problem {...field('location')} />
      <Field label="Street or road *" {...field('address')} />
      <Field label="Building and shop number" {...field('building')} />
      <Field label="Area" placeholder="e.g. Kilimani" {...field('area')} />
      <Label text="How do customers reach you? *" />
      <Check label="They visit my shop" {...field('mode_visit')} />
      <Check label="I deliver" {...field('mode_delivery')} />
      <Check label="Online only (no shop to visit)" {...field('mode_online')} />
      <Problem {...field('mode')} />
      <Field label="Service area (km)" usual={5} places={2} {...field('service_radius_km')} />
      <Text style={styles.note}>
        Members within this distance see you first. Your exact home address is never shown.
      </Text>
    </>
  );
}

interface PinProps {
  at: Position | undefined;
  onPin: (at: Position) => void;
}

function Pinned({ at, onPin }: PinProps) {
  const finding = useAction(async () => {
    const { coords } = await getCoords(true);
    if (coords) onPin(coords);
    else {
      bvAlert('Location unavailable', 'Allow location access, or tap the map to place the shop.');
    }
  });
  return (
    <View style={styles.pinned}>
      <Icon name={at ? 'location' : 'location-outline'} size={22} color={at ? c.green : c.muted} />
      <Text aria-live="polite" style={styles.place}>
        {at ? `Pinned at ${at.lat.toFixed(5)}, ${at.lng.toFixed(5)}` : 'Not pinned yet'}
      </Text>
      <TextLink
        title={finding.busy ? 'Looking…' : 'Use my location'}
        disabled={finding.busy}
        onPress={finding.run}
      />
    </View>
  );
}

function ShopMap({ at, name, onPin }: PinProps & { name: string }) {
  const [open, setOpen] = useState(false);
  const shops = at ? [{ id: -1, name, ...at }] : [];
  return (
    <>
      <Button
        title={open ? 'Close map' : 'Place on the map'}
        icon="map-outline"
        variant="secondary"
        onPress={() => setOpen(!open)}
      />
      {open && (
        <View style={styles.map}>
          <MerchantMap
            merchants={shops}
            glyphFor={() => '📍'}
            initialRegion={{ ...DEFAULT_REGION, ...at }}
            onSelect={() => {}}
            onRegionChange={() => {}}
            onPick={onPin}
          />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  pinned: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginBottom: space.sm },
  place: { ...type.body, flex: 1 },
  map: { height: 260, marginTop: space.sm, borderRadius: radius.md, overflow: 'hidden' },
  note: { ...type.small, marginTop: space.sm, lineHeight: 19 },
});
