/*
 * Draws a round pressable for a player, with an icon, a short text or other content in it. `label`
 * is the name that a screen reader gets, as an icon alone has none. A pressed button and a
 * disabled one share the same faded look.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { pressedState } from '@/member-frame/kit/pressed';
import { Icon, type IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';

interface PlayerButtonProps {
  label: string;
  icon?: IconName;
  /** Shown instead of an icon. */
  text?: string;
  children?: ReactNode;
  /** The large button in the middle. */
  isMain?: boolean;
  isOn?: boolean;
  /**
   * Undefined means that no such state is announced, while false announces a closed panel.
   */
  expanded?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

export function PlayerButton(props: PlayerButtonProps) {
  const { label, icon, text, children, isMain, isOn, expanded, disabled = false, onPress } = props;
  // `isMain` wins over `isOn`: the main button has a green background, on which a green icon would
  // vanish.
  const ink = isMain ? c.white : isOn ? c.green : c.text;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={disabled}
      aria-expanded={expanded}
      {...pressedState(isOn)}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        isMain && styles.main,
        (pressed || disabled) && styles.faint,
      ]}
    >
      {children}
      {icon && <Icon name={icon} size={isMain ? 26 : 22} color={ink} />}
      {text && <Text style={styles.text}>{text}</Text>}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    minWidth: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 23,
  },
  main: { width: 54, height: 54, borderRadius: 27, backgroundColor: c.green },
  faint: { opacity: 0.5 },
  text: { fontSize: 15, fontWeight: '700', color: c.text },
});
