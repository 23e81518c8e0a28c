/*
 * Draws a transaction's symbol as a rounded square in the colours of its kind, with all measures
 * derived from `size`, so a size of 40 gives a corner radius of 12 and 20-point text.
 */
import { StyleSheet, Text } from 'react-native';
import type { Kind } from './kinds';

/** Shows the symbol for a type of transaction. */
export function KindTile({ kind, size = 40 }: { kind: Omit<Kind, 'label'>; size?: number }) {
  const { symbol, ink, wash } = kind;
  return (
    <Text
      aria-hidden
      allowFontScaling={false}
      style={[
        styles.tile,
        {
          width: size,
          height: size,
          borderRadius: size * 0.3,
          fontSize: size / 2,
          lineHeight: size,
          color: ink,
          backgroundColor: wash,
        },
      ]}
    >
      {symbol}
    </Text>
  );
}

const styles = StyleSheet.create({
  tile: { overflow: 'hidden', fontWeight: '800', textAlign: 'center' },
});
