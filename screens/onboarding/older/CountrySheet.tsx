/*
 * Lets the user pick a country and its dialling code from a list in a bottom sheet. The parent
 * holds both the choice and the open state: a tap reports the country through `onChoose`, and
 * Cancel or dismissing the sheet calls `onClose`. The rows show what they are given and keep no
 * state.
 */
import { FlatList, Pressable, StyleSheet, Text, View } from 'react-native';
import { Button, Sheet } from '@/member-frame/kit';
import { colors } from '@/theme/colors';
import { COUNTRIES, type Country, flagOf } from './countries';

interface CountrySheetProps {
  open: boolean;
  /**
   * Compared with the list items by identity, so this must be an object taken from `COUNTRIES`. A
   * copy with the same fields would leave no row ticked.
   */
  selectedCountry: Country;
  /**
   * Nothing here closes the sheet after a choice, so the parent does that in this handler if it
   * wants it.
   */
  onChoose: (country: Country) => void;
  onClose: () => void;
}

export function CountrySheet({ open, selectedCountry, onChoose, onClose }: CountrySheetProps) {
  return (
    <Sheet open={open} onClose={onClose} title="Select Country" dim={0.7} maxHeight="70%">
      <FlatList
        data={COUNTRIES}
        keyExtractor={({ iso }) => iso}
        style={styles.list}
        renderItem={({ item }) => (
          <Row country={item} selected={item === selectedCountry} onPress={() => onChoose(item)} />
        )}
      />
      <Button title="Cancel" variant="secondary" onPress={onClose} style={styles.cancel} />
    </Sheet>
  );
}

interface RowProps {
  country: Country;
  selected: boolean;
  onPress: () => void;
}

/**
 * The label replaces the flag, name and code for a screen reader, and `aria-checked` carries what
 * the tick and the background show to the eye.
 */
function Row({ country, selected, onPress }: RowProps) {
  return (
    <Pressable
      role="radio"
      aria-label={`${country.name}, +${country.code}`}
      aria-checked={selected}
      style={[styles.row, selected && styles.chosen]}
      onPress={onPress}
    >
      <Text style={styles.flag}>{flagOf(country)}</Text>
      <View style={styles.words}>
        <Text style={styles.name}>{country.name}</Text>
        <Text style={styles.code}>+{country.code}</Text>
      </View>
      {selected && <Text style={styles.tick}>✓</Text>}
    </Pressable>
  );
}

/**
 * `flexShrink` lets the list give way and scroll inside the sheet's limited height, which leaves
 * room for the Cancel button below it.
 */
const styles = StyleSheet.create({
  list: { flexShrink: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingHorizontal: 10,
    borderRadius: 10,
  },
  chosen: { backgroundColor: colors.greenBg },
  flag: { fontSize: 24 },
  words: { flex: 1 },
  name: { fontSize: 16, fontWeight: '600', color: colors.text1 },
  code: { fontSize: 13, color: colors.text2 },
  tick: { fontSize: 18, fontWeight: '800', color: colors.greenVal },
  cancel: { marginTop: 12 },
});
