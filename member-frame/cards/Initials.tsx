import { StyleSheet, Text } from 'react-native';
import { c } from '../../theme/tokens';
import { Disc } from '../kit/Disc';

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
    <Disc aria-hidden size={size} ground={ground}>
      <Text allowFontScaling={false} style={[styles.letters, { fontSize: size * 0.36, color }]}>
        {initialsOf(name) || '?'}
      </Text>
    </Disc>
  );
}

const styles = StyleSheet.create({
  letters: { fontWeight: '800' },
});
