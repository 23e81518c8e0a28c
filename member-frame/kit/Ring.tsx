/*
 * Draws a grey circle, the filled part over it, and the figure in the middle. The filled part is
 * the same path with a single dash as long as the percentage.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Path, Svg } from '@/platform/Svg';
import { c } from '@/theme/tokens';

const SIZE = 104;
const RADIUS = 46;
const LENGTH = 2 * Math.PI * RADIUS;
/**
 * Starts at the top, at 52 - 46 = 6, and runs clockwise. It takes two half circles, because an arc
 * that ends where it starts isn't drawn.
 */
const CIRCLE = `M52 ${52 - RADIUS}a${RADIUS} ${RADIUS} 0 0 1 0 ${2 * RADIUS}a${RADIUS} ${RADIUS} 0 0 1 0 ${-2 * RADIUS}`;

/** A percentage inside a ring that is filled to the same extent. */
export function Ring({ pct, color }: { pct: number; color: string }) {
  // 25 gives a quarter of about 289, so 72. Beyond 0 to 100 only the ring is limited: 120 fills
  // it, but the text says "120%".
  const filledLength = (Math.min(100, Math.max(0, pct)) / 100) * LENGTH;
  return (
    <View accessible aria-label={`${pct}%`} style={styles.ring}>
      <Svg width={SIZE} height={SIZE} viewBox={`0 0 ${SIZE} ${SIZE}`} style={styles.drawing}>
        <Path d={CIRCLE} fill="none" stroke={c.border} strokeWidth={9} />
        {filledLength > 0 && (
          <Path
            d={CIRCLE}
            fill="none"
            stroke={color}
            strokeWidth={9}
            strokeDasharray={`${filledLength} ${LENGTH}`}
          />
        )}
      </Svg>
      <Text allowFontScaling={false} style={[styles.figure, { color }]}>{`${pct}%`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center' },
  drawing: { position: 'absolute' },
  figure: { fontSize: 25, fontWeight: '800' },
});
