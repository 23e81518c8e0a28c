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
}

/** Stands for a shop or a person without a picture. */
export function Initials({ name, size = 44 }: InitialsProps) {
  return (
    <View aria-hidden style={[styles.badge, { width: size, height: size }]}>
      <Text allowFontScaling={false} style={[styles.letters, { fontSize: size * 0.36 }]}>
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
    backgroundColor: c.greenSoft,
  },
  letters: { fontWeight: '800', color: c.greenDark },
});
