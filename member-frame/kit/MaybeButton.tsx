import type { ReactNode } from 'react';
import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native';

interface MaybeButtonProps {
  /** All that it says, for a screen reader. */
  label: string;
  /** What is set now, read out after it. */
  value?: string;
  onPress?: () => void;
  /** How much of it stays to be seen while it is pressed, from 0 to 1. */
  pressedOpacity: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** One button where it leads somewhere, else a plain piece that is read out as a whole. */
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
