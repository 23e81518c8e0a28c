/*
 * Lets a merchant set the shop's place, either from the phone's location or on a map. The parent
 * owns the position: both ways receive the same `onPin`, and the icon, text and map all follow the
 * `position` that comes back. Only whether the map is open is kept here.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PinMap, pinText, usePinHere } from '@/member-frame/cards/PinMap';
import { Button } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Icon } from '@/platform/Icon';
import { LiveRegionText } from '@/platform/LiveRegion';
import type { Position } from '@/platform/types';
import { c, space, type } from '@/theme/tokens';

interface PinPickerProps {
  position: Position | undefined;
  /** The shop's name. */
  name: string;
  onPin: (position: Position) => void;
  /** The title of the button that opens the map. */
  openTitle: string;
  /** Shown while there is no pin. */
  placeholder: string;
}

export function PinPicker({ position, name, onPin, openTitle, placeholder }: PinPickerProps) {
  // The map starts closed and is mounted only while open, so closing it discards whatever state it
  // holds; the pin survives because the parent has it.
  const [isOpen, setOpen] = useState(false);
  // Its `busy` flag disables the link and changes its title while a search runs, which prevents a
  // second one from starting.
  const finding = usePinHere(position, onPin);
  return (
    <>
      <View style={styles.pinned}>
        <Icon
          name={position ? 'location' : 'location-outline'}
          size={22}
          color={position ? c.green : c.muted}
        />
        <LiveRegionText style={styles.place}>{pinText(position, placeholder)}</LiveRegionText>
        <TextLink
          title={finding.busy ? 'Looking…' : 'Use my location'}
          disabled={finding.busy}
          onPress={finding.run}
        />
      </View>
      <Button
        title={isOpen ? 'Close map' : openTitle}
        icon="map-outline"
        variant="secondary"
        onPress={() => setOpen(!isOpen)}
        style={styles.button}
      />
      {isOpen && (
        <View style={styles.map}>
          <PinMap position={position} name={name} onPin={onPin} />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  pinned: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginBottom: space.sm },
  place: { ...type.body, flex: 1 },
  button: { marginBottom: space.sm },
  map: { marginBottom: space.md },
});
