import { Pressable, StyleSheet, Text } from 'react-native';
import { c } from '../../../theme/tokens';

interface TextLinkProps {
  title: string;
  disabled?: boolean;
  onPress: () => void;
  /** For what leads away from the page's purpose. */
  muted?: boolean;
}

export function TextLink({ title, disabled, onPress, muted }: TextLinkProps) {
  return (
    <Pressable
      role="button"
      disabled={disabled}
      style={({ pressed }) => [styles.link, (disabled || pressed) && styles.dimmed]}
      onPress={onPress}
    >
      <Text style={[styles.text, muted && styles.muted]}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: {
    minHeight: 44,
    paddingHorizontal: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: { fontSize: 14, fontWeight: '600', textAlign: 'center', color: c.greenDark },
  muted: { color: c.muted, textDecorationLine: 'underline' },
  dimmed: { opacity: 0.45 },
});
