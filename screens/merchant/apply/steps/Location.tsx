/*
 * Asks where the business is and how customers reach it. The map pin is the one input that does
 * not go through field: its two coordinates are read from the answers and written back together
 * with change. Two further questions, location and mode, have no input of their own here and only
 * show a problem that concerns the pin or the group of checks.
 */
import { StyleSheet, Text } from 'react-native';
import type { Position } from '@/platform/types';
import { Check } from '@/screens/merchant/apply/widgets/Check';
import { Field } from '@/screens/merchant/apply/widgets/Field';
import { Label } from '@/screens/merchant/apply/widgets/Label';
import { Problem } from '@/screens/merchant/apply/widgets/Problem';
import { PinPicker } from '@/screens/merchant/kit';
import { space, type } from '@/theme/tokens';
import { text } from '@/utils/json';
import type { StepProps } from './step';

export function Location({ field, answers, change, application }: StepProps) {
  const { latitude, longitude } = answers;
  // Both coordinates must be numbers, or the picker gets no pin. Testing the type keeps 0 valid,
  // which is the latitude of any place on the equator; a test for truthiness would lose it.
  const position =
    typeof latitude === 'number' && typeof longitude === 'number'
      ? { lat: latitude, lng: longitude }
      : undefined;
  // Sets both coordinates in one change, so that the answers never hold half a pin. The same
  // change resets location, the question whose problem appears below the map.
  const setPosition = ({ lat, lng }: Position) =>
    change({ latitude: lat, longitude: lng, location: undefined });
  // The three ways to reach the shop are separate checks, so a business can tick more than one,
  // and a problem with the group is shown once below them.
  return (
    <>
      <PinPicker
        position={position}
        name={text(application.values.name) || 'Your shop'}
        onPin={setPosition}
        openTitle="Place on the map"
        placeholder="Not pinned yet"
      />
      <Problem {...field('location')} />
      <Field label="Street or road *" {...field('address')} />
      <Field label="Building and shop number" {...field('building')} />
      <Field label="Area" placeholder="e.g. Kilimani" {...field('area')} />
      <Label text="How do customers reach you? *" />
      <Check label="They visit my shop" {...field('mode_visit')} />
      <Check label="I deliver" {...field('mode_delivery')} />
      <Check label="Online only (no shop to visit)" {...field('mode_online')} />
      <Problem {...field('mode')} />
      <Field label="Service area (km)" usualValue={5} places={2} {...field('service_radius_km')} />
      <Text style={styles.note}>Members within this distance see you first.</Text>
    </>
  );
}

const styles = StyleSheet.create({
  note: { ...type.small, marginTop: space.sm, lineHeight: 19 },
});
