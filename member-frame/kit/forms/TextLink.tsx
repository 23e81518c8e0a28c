/*
 * Shows a text that works as a button, with a touch area at least 44 high although the text is
 * small. It looks the same, dimmed, while it is pressed and while it is disabled.
 */
import { Pressable, Text } from 'react-native';
import { paletteStyles, usePalette } from '@/member-frame/kit/palette';

interface TextLinkProps {
  title: string;
  disabled?: boolean;
  onPress: () => void;
  /** For actions that aren't the page's purpose. */
  muted?: boolean;
  /** For actions that can't be undone. */
  danger?: boolean;
  /**
   * If left out, the title names the button for screen readers.
   */
  accessibilityLabel?: string;
}

export function TextLink({ title, disabled, onPress, muted, danger, ...props }: TextLinkProps) {
  const styles = stylesFor(usePalette());
  return (
    <Pressable
      role="button"
      aria-label={props.accessibilityLabel}
      disabled={disabled}
      style={({ pressed }) => [styles.link, (disabled || pressed) && styles.dimmed]}
      onPress={onPress}
    >
      <Text style={[styles.text, muted && styles.muted, danger && styles.danger]}>{title}</Text>
    </Pressable>
  );
}

/**
 * Later styles win in the order text, muted, danger: a link that is both muted and dangerous is
 * underlined in the colour `bad`.
 */
const stylesFor = paletteStyles((p) => ({
  link: {
    minHeight: 44,
    paddingHorizontal: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: { fontSize: 14, fontWeight: '600', textAlign: 'center', color: p.good },
  muted: { color: p.muted, textDecorationLine: 'underline' },
  danger: { color: p.bad },
  dimmed: { opacity: 0.45 },
}));
