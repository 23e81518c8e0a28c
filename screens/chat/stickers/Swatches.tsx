/*
 * Shows a label and a row of round colours that behaves as a radio group. The parent owns the
 * choice: a press reports the name, and the ring moves when chosenName changes.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { type ColorName, c, space } from '@/theme/tokens';

/**
 * Name narrows to the names passed in, so onChoose can't report another theme colour.
 */
interface SwatchesProps<Name extends ColorName> {
  label: string;
  names: readonly Name[];
  chosenName: Name;
  onChoose: (name: Name) => void;
}

export function Swatches<Name extends ColorName>(props: SwatchesProps<Name>) {
  const { label, names, chosenName, onChoose } = props;
  return (
    <View style={styles.swatches}>
      <Text style={styles.label}>{label}</Text>
      <View role="radiogroup" aria-label={label} style={styles.row}>
        {names.map((name) => (
          <Pressable
            key={name}
            role="radio"
            aria-checked={name === chosenName}
            aria-label={`${label} ${name}`}
            onPress={() => onChoose(name)}
            style={[styles.ring, name === chosenName && styles.chosen]}
          >
            <View style={[styles.colour, { backgroundColor: c[name] }]} />
          </Pressable>
        ))}
      </View>
    </View>
  );
}

/**
 * The ring is 44 wide: 32 for the colour, 2 * 4 padding and 2 * 2 border. Its border is
 * transparent rather than absent when not chosen, so that choosing a colour doesn't shift the row.
 */
const styles = StyleSheet.create({
  swatches: { gap: 6, marginTop: space.md },
  label: { fontSize: 14, fontWeight: '700', color: c.text },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 2, marginLeft: -4 },
  ring: { padding: 4, borderWidth: 2, borderColor: 'transparent', borderRadius: 22 },
  chosen: { borderColor: c.green },
  colour: { width: 32, height: 32, borderWidth: 1, borderColor: '#D5DAE1', borderRadius: 16 },
});
