/*
 * Draws the brand name with its strokes, and the page head that sets it beside a tagline and a
 * slanted note.
 */
import { StyleSheet, Text, View } from 'react-native';
import { c } from '@/theme/tokens';
import { Sparkles } from './Sparkles';

/**
 * Grouped into one element with one label, so a screen reader announces the name once and skips
 * the drawing.
 */
export function Wordmark() {
  return (
    <View accessible aria-label="Brivano">
      <Sparkles />
      <Text maxFontSizeMultiplier={1.3} style={styles.wordmark}>
        Brivano
      </Text>
    </View>
  );
}

export function Masthead() {
  return (
    <View style={styles.head}>
      <View style={styles.brand}>
        <Wordmark />
        <Text style={styles.tagline}>People. Interests. Opportunities</Text>
      </View>
      <Text style={styles.note}>{'Good\nchoices\nbrighter days!'}</Text>
    </View>
  );
}

/**
 * `brand` takes the free width, which pushes the note to the right edge.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-end', gap: 12 },
  brand: { flex: 1 },
  wordmark: {
    fontSize: 30,
    lineHeight: 36,
    fontWeight: '800',
    letterSpacing: -0.8,
    color: c.greenDark,
  },
  tagline: {
    marginTop: 2,
    fontSize: 9,
    fontWeight: '600',
    letterSpacing: 0.8,
    textTransform: 'uppercase',
    color: c.muted,
  },
  note: {
    fontSize: 12,
    lineHeight: 16,
    fontStyle: 'italic',
    textAlign: 'right',
    color: c.green,
    transform: [{ rotate: '-4deg' }],
  },
});
