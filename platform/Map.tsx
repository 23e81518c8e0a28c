/*
 * Draws the native map with its pins and translates between the app's regions and those of the map
 * library. It opens at the given region, then fits all pins once when the map is ready. After
 * that, the user's movements go out through `onRest`, taps on the map through `onTap` and taps on
 * pins through `onPin`. Pins with a glyph are drawn as custom views, the others use the library's
 * own marker.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import MapView, { Marker, PROVIDER_GOOGLE, type Region } from 'react-native-maps';
import { c } from '@/theme/tokens';
import { MARGINS, pinStyle, TAIL } from './mapPins';
import type { MapPin, MapProps, MapRegion } from './types';

/**
 * Android turns a custom pin into a picture. After this time, it stops renewing the picture, which
 * is slow.
 */
const DRAWING_MS = 500;

/** Import this with the first map, not before: it slows down the start of the app. */
export default function PhoneMap({ pins, region, onPin, onRest, onTap }: MapProps) {
  const view = useRef<MapView>(null);
  // A ref, as changing it needs no new render.
  const hasFitted = useRef(false);

  function showAllPins() {
    // With one pin or none, the initial region stays, as fitting needs at least two points to give
    // a useful area. The flag keeps a repeated ready event from moving the map away from where the
    // user left it.
    if (hasFitted.current || pins.length < 2) return;
    hasFitted.current = true;
    view.current?.fitToCoordinates(pins.map(coordinateOf), {
      edgePadding: MARGINS,
      animated: false,
    });
  }

  return (
    <MapView
      ref={view}
      provider={PROVIDER_GOOGLE}
      style={StyleSheet.absoluteFill}
      initialRegion={toNative(region)}
      showsUserLocation
      showsMyLocationButton={false}
      toolbarEnabled={false}
      onMapReady={showAllPins}
      onRegionChangeComplete={(newRegion) => onRest(toRegion(newRegion))}
      onPress={({ nativeEvent: { action, coordinate } }) => {
        // Taps on pins arrive here too.
        if (action === 'marker-press') return;
        onTap?.({ lat: coordinate.latitude, lng: coordinate.longitude });
      }}
    >
      {pins.map((pin) =>
        pin.glyph ? (
          <GlyphPin
            // With a new key, Android draws the pin again.
            key={pin.selected ? `${pin.id}-on` : pin.id}
            pin={pin}
            onPress={() => onPin(pin.id)}
          />
        ) : (
          <Marker
            key={pin.id}
            coordinate={coordinateOf(pin)}
            title={pin.title}
            description={pin.text}
            pinColor={pinStyle(pin.selected).color}
            onPress={() => onPin(pin.id)}
          />
        ),
      )}
    </MapView>
  );
}

/**
 * Starts by tracking its view, so that the head, glyph and tail get into the picture. Selecting a
 * pin changes its key, which mounts a new instance and so begins the tracking again with the new
 * size and colour.
 */
function GlyphPin({ pin, onPress }: { pin: MapPin; onPress: () => void }) {
  const [isDrawing, setDrawing] = useState(true);
  useEffect(() => {
    // Runs once per mount. The cleanup matters when a pin disappears or changes its key before the
    // time is over.
    const timer = setTimeout(() => setDrawing(false), DRAWING_MS);
    return () => clearTimeout(timer);
  }, []);
  const { box, head, glyph, color } = pinStyle(pin.selected);
  return (
    <Marker
      coordinate={coordinateOf(pin)}
      title={pin.title}
      description={pin.text}
      anchor={{ x: 0.5, y: 1 }}
      tracksViewChanges={isDrawing}
      onPress={onPress}
    >
      <View collapsable={false} style={[styles.box, { width: box, height: box }]}>
        <View style={[styles.head, { width: head, height: head, borderColor: color }]}>
          <Text allowFontScaling={false} style={{ fontSize: glyph }}>
            {pin.glyph}
          </Text>
        </View>
        <View style={[styles.tail, { borderTopColor: color }]} />
      </View>
    </Marker>
  );
}

const coordinateOf = ({ lat, lng }: MapPin) => ({ latitude: lat, longitude: lng });

const toNative = ({ lat, lng, latDelta, lngDelta }: MapRegion): Region => ({
  latitude: lat,
  longitude: lng,
  latitudeDelta: latDelta,
  longitudeDelta: lngDelta,
});

/**
 * The reverse of `toNative`, so that callers of the map never see the library's field names.
 */
const toRegion = (region: Region): MapRegion => ({
  lat: region.latitude,
  lng: region.longitude,
  latDelta: region.latitudeDelta,
  lngDelta: region.longitudeDelta,
});

/**
 * The tail is a box without width whose side borders are transparent, so its coloured top border
 * appears as a triangle pointing down. It overlaps the head by one pixel to leave no gap.
 */
const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'flex-end' },
  head: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 3,
    borderRadius: 999,
    backgroundColor: c.white,
  },
  tail: {
    marginTop: -1,
    borderTopWidth: TAIL.height,
    borderLeftWidth: TAIL.width / 2,
    borderRightWidth: TAIL.width / 2,
    borderLeftColor: 'transparent',
    borderRightColor: 'transparent',
  },
});
