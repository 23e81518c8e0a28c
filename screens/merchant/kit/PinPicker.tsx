import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PinMap, pinText, useMyPlace } from '../../../member-frame/cards/PinMap';
import { Button } from '../../../member-frame/kit';
import { TextLink } from '../../../member-frame/kit/forms/TextLink';
import { Icon } from '../../../platform/Icon';
import { LiveRegionText } from '../../../platform/LiveRegion';
import type { Position } from '../../../platform/types';
import { c, space, type } from '../../../theme/tokens';

interface PinPickerProps {
  at: Position | undefined;
  /** The shop's name. */
  name: string;
  onPin: (at: Position) => void;
  /** The title of the button that opens the map. */
  open: string;
  /** Shown while there is no pin. */
  none: string;
}

export function PinPicker({ at, name, onPin, open, none }: PinPickerProps) {
  const [isOpen, setOpen] = useState(false);
  const finding = useMyPlace(onPin);
  return (
    <>
      <View style={styles.pinned}>
        <Icon
          name={at ? 'location' : 'location-outline'}
          size={22}
          color={at ? c.green : c.muted}
        />
        <LiveRegionText style={styles.place}>{pinText(at, none)}</LiveRegionText>
        <TextLink
          title={finding.busy ? 'Looking…' : 'Use my location'}
          disabled={finding.busy}
          onPress={finding.run}
        />
      </View>
      <Button
        title={isOpen ? 'Close map' : open}
        icon="map-outline"
        variant="secondary"
        onPress={() => setOpen(!isOpen)}
        style={styles.button}
      />
      {isOpen && (
        <View style={styles.map}>
          <PinMap at={at} name={name} onPin={onPin} />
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
