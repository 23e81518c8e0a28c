import { StyleSheet, Text } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { c } from '@/theme/tokens';

/** Returns the initials of the first two words, such as "MZ". */
export function initialsOf(name: string): string {
  const words = name.split(/\s+/).filter(Boolean).slice(0, 2);
  return words.map((word) => Array.from(word)[0]?.toUpperCase()).join('');
}

interface InitialsProps {
  name: string;
  size?: number;
  /** For the person or shop that the page is about. */
  strong?: boolean;
  /** For somebody who hasn't joined yet. */
  faint?: boolean;
  /** For somebody whom staff should check. */
  danger?: boolean;
}

/** Replaces the picture of a shop or a person that has none. */
export function Initials({ name, size = 44, strong, faint, danger }: InitialsProps) {
  const [ground, color] = strong
    ? [c.green, c.white]
    : danger
      ? [c.redSoft, c.red]
      : faint
        ? [c.chip, c.muted]
        : [c.greenSoft, c.greenDark];
  return (
    <Disc aria-hidden size={size} background={ground}>
      <Text allowFontScaling={false} style={[styles.letters, { fontSize: size * 0.36, color }]}>
        {initialsOf(name) || '?'}
      </Text>
    </Disc>
  );
}

const styles = StyleSheet.create({
  letters: { fontWeight: '800' },
});
