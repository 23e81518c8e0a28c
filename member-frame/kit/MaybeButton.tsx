import type { ReactNode } from 'react';
import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native';

interface MaybeButtonProps {
  /** The whole text, for screen readers. Without this, they read the content. */
  label: string | undefined;
  /** The current value, read out after the label. */
  value?: string;
  onPress?: () => void;
  /** The opacity while it is pressed, from 0 to 1. */
  pressedOpacity: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A button if there is an `onPress`. Otherwise a plain view, which is also read out as a whole. */
export function MaybeButton(props: MaybeButtonProps) {
  const { label, value, onPress, pressedOpacity, style, children } = props;
  if (!onPress) {
    return (
      <View accessible aria-label={label} style={style}>
        {children}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      aria-label={label}
      accessibilityValue={value === undefined ? undefined : { text: value }}
      onPress={onPress}
      style={({ pressed }) => [style, pressed && { opacity: pressedOpacity }]}
    >
      {children}
    </Pressable>
  );
}
