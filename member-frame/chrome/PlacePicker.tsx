/*
 * Lets the member choose the city used for showing what is near, or 'Anywhere', which is stored as
 * an empty string. PlacePicker holds the loaded cities and the saving state, and Card draws them
 * and marks the current choice from the member store. A press on a row goes up to chooseCity,
 * which saves through meStore and closes the picker when that is done.
 */
import { useEffect, useState } from 'react';
import { ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { type CommunityCity, listCities } from '@/member-frame/data/cities';
import { Heading } from '@/member-frame/kit/Heading';
import { Overlay } from '@/member-frame/kit/Overlay';
import { pressedState } from '@/member-frame/kit/pressed';
import { Icon, type IconName } from '@/platform/Icon';
import { meStore } from '@/services/me';
import { c, radius, space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import { useStore } from '@/utils/store';

interface PlacePickerProps {
  open: boolean;
  onClose: () => void;
}

export function PlacePicker({ open, onClose }: PlacePickerProps) {
  // Called here and not inside the overlay, so that the loaded list outlasts the closing of the
  // picker.
  const cities = useCities(open);
  const [isSaving, setSaving] = useState(false);

  // Takes '' for 'Anywhere'. While the save runs, Card shows a spinner in place of the rows, so a
  // second city can't be pressed before the first is stored.
  async function chooseCity(city: string) {
    setSaving(true);
    await meStore.setCity(city);
    // Must be reset before closing, because this component stays mounted. Otherwise the next
    // opening would start with the spinner.
    setSaving(false);
    onClose();
  }

  return (
    <Overlay
      open={open}
      onClose={onClose}
      accessibilityLabel="Your location"
      dim={0.22}
      style={styles.layer}
    >
      <Card cities={cities} isSaving={isSaving} onChoose={chooseCity} />
    </Overlay>
  );
}

/**
 * Returns the cities in which members live. Loads them when the picker opens, until there are some.
 */
function useCities(isOpen: boolean): CommunityCity[] {
  const [cities, setCities] = useState<CommunityCity[]>([]);
  // Turns false as soon as there are cities, so opening the picker again doesn't load them again.
  // After a failed or empty reply it stays true until the picker closes, and the next opening
  // tries once more.
  const isNeeded = isOpen && cities.length === 0;
  useEffect(() => {
    if (!isNeeded) return;
    // Closing the picker runs the cleanup below, and a reply that arrives later is then dropped.
    // An opening in the meantime has its own flag and its own request.
    let isCurrent = true;
    // A failure is swallowed on purpose by the second handler: the list stays empty and the member
    // can still choose 'Anywhere'.
    listCities().then(
      (newCities) => isCurrent && setCities(newCities),
      () => undefined,
    );
    return () => {
      isCurrent = false;
    };
  }, [isNeeded]);
  return cities;
}

interface CardProps {
  cities: CommunityCity[];
  isSaving: boolean;
  onChoose: (city: string) => void;
}

function Card({ cities, isSaving, onChoose }: CardProps) {
  // A missing city becomes '', the value that the 'Anywhere' row compares with, so a member
  // without a city sees that row selected.
  const currentCity = useStore(meStore, (me) => me?.city) ?? '';
  return (
    <View style={styles.card}>
      <Heading>Your location</Heading>
      <Text style={[type.small, styles.words]}>
        Used to show what is near you. You can change it any time. It is part of your profile.
      </Text>
      {isSaving ? (
        <ActivityIndicator color={c.green} style={styles.saving} />
      ) : (
        <ScrollView keyboardShouldPersistTaps="handled" style={styles.list}>
          <PlaceRow
            label="Anywhere"
            icon="globe-outline"
            selected={currentCity === ''}
            onPress={() => onChoose('')}
          />
          {cities.map(({ city, members }) => (
            <PlaceRow
              key={city}
              label={city}
              icon="location-outline"
              selected={currentCity === city}
              count={members}
              onPress={() => onChoose(city)}
            />
          ))}
        </ScrollView>
      )}
    </View>
  );
}

interface PlaceRowProps {
  label: string;
  icon: IconName;
  selected: boolean;
  /**
   * Left out for 'Anywhere'. The row tests for undefined and not for a falsy value, so a count of
   * 0 would still be shown and read out.
   */
  count?: number;
  onPress: () => void;
}

function PlaceRow({ label, icon, selected, count, onPress }: PlaceRowProps) {
  return (
    <Pressable
      role="button"
      aria-label={count === undefined ? label : `${label}, ${pluralize(count, 'member')}`}
      {...pressedState(selected)}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Icon name={icon} size={20} color={selected ? c.green : c.muted} />
      <Text style={[styles.label, selected && styles.active]}>{label}</Text>
      {count !== undefined && <Text style={type.small}>{count}</Text>}
      {selected && <Icon name="checkmark" size={18} color={c.green} />}
    </Pressable>
  );
}

/**
 * At 320, the list has room for six rows of 48 and part of a seventh (6 × 48 = 288), and the cut
 * row hints that there is more. The list's negative margin cancels the rows' padding, so the icons
 * line up with the heading while the pressed background reaches further out. Card and list may
 * both shrink, which keeps them inside a short window.
 */
const styles = StyleSheet.create({
  layer: { paddingTop: 96, paddingHorizontal: 16 },
  // In a wide window, the card is below the button that opens it.
  card: {
    flexShrink: 1,
    width: '100%',
    maxWidth: 460,
    alignSelf: 'flex-end',
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.white,
    boxShadow: '0 10px 30px rgba(0,0,0,0.18)',
  },
  words: { marginTop: 2, marginBottom: space.sm },
  saving: { height: 96 },
  list: { flexShrink: 1, maxHeight: 320, marginHorizontal: -space.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 48,
    paddingHorizontal: space.sm,
    paddingVertical: space.xs,
    borderRadius: radius.sm,
  },
  pressed: { backgroundColor: c.surface2 },
  label: { flex: 1, fontSize: 15, color: c.text },
  active: { color: c.green, fontWeight: '700' },
});
