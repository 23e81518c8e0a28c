/*
 * Draws with the browser's own elements: a view takes the size and the caller's style, and the
 * `svg` inside fills it, so the `viewBox` is scaled to that size.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

interface SvgProps {
  width: number;
  height: number;
  viewBox: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Browsers can draw SVG themselves. */
export function Svg({ width, height, viewBox, style, children }: SvgProps) {
  return (
    <View aria-hidden style={[styles.box, { width, height }, style]}>
      <svg aria-hidden="true" width="100%" height="100%" viewBox={viewBox}>
        {children}
      </svg>
    </View>
  );
}

/**
 * React creates the browser's element from a tag name, so this string can be used like a
 * component.
 */
export const Path = 'path';

const styles = StyleSheet.create({ box: { flexShrink: 0 } });
