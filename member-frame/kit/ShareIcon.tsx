/*
 * Draws the icon from plain views, with its measures derived from size so that it scales as a
 * whole; only the thickness of the lines is fixed.
 */
import { StyleSheet, View } from 'react-native';

interface ShareIconProps {
  size?: number;
  color?: string;
}

/** The share sign: three dots joined by two lines. */
export function ShareIcon({ size = 14, color = '#94a3b8' }: ShareIconProps) {
  // At size 14 a dot is 3.08 wide. The left one starts at 5.32, which puts its centre at 6.86,
  // close to the middle.
  const dotSize = 0.22 * size;
  const dot = {
    position: 'absolute',
    width: dotSize,
    height: dotSize,
    borderRadius: dotSize / 2,
    backgroundColor: color,
  } as const;
  // Lines turn around their own centre, so left and top place them before the rotation.
  const line = {
    position: 'absolute',
    left: 0.7 * dotSize,
    width: 0.55 * size,
    height: 1.5,
    backgroundColor: color,
  } as const;
  return (
    <View aria-hidden style={{ width: size, height: size }}>
      <View style={[dot, styles.top]} />
      <View style={[dot, { left: 0, top: 0.38 * size }]} />
      <View style={[dot, styles.bottom]} />
      <View style={[line, { top: 0.28 * size, transform: [{ rotate: '-30deg' }] }]} />
      <View style={[line, { top: 0.6 * size, transform: [{ rotate: '30deg' }] }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  top: { top: 0, right: 0 },
  bottom: { right: 0, bottom: 0 },
});
