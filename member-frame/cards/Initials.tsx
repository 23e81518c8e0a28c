import { StyleSheet, Text, View } from 'react-native';
import { c } from '../../theme/tokens';

/** Of the first two words: "MZ" */
export function initialsOf(name: string): string {
  const words = name.split(/\s+/).filter(Boolean).slice(0, 2);
  return words.map((word) => Array.from(word)[0]?.toUpperCase()).join('');
}

interface InitialsProps {
  name: string;
  size?: number;
  /** For a page's own subject. */
  strong?: boolean;
  /** For somebody who is not there yet. */
  faint?: boolean;
  /** For somebody whom staff should look at. */
  grave?: boolean;
}

/** Stands for a shop or a person without a picture. */
export function Initials({ name, size = 44, strong, faint, grave }: InitialsProps) {
  const [ground, color] = strong
    ? [c.green, c.white]
    : grave
      ? [c.redSoft, c.red]
      : faint
        ? [c.chip, c.muted]
        : [c.greenSoft, c.greenDark];
  return (
    <View
      aria-hidden
      style={[styles.badge, { width: size, height: size, backgroundColor: ground }]}
    >
      <Text allowFontScaling={false} style={[styles.letters, { fontSize: size * 0.36, color }]}>
        {initialsOf(name) || '?'}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 999,
  },
  letters: { fontWeight: '800' },
});
