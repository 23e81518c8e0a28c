import { StyleSheet, Text } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { colors } from '@/theme/colors';
import { type HexColor, inkOn } from '@/theme/palettes';

const COLORS = [colors.greenVal, colors.goldVal, colors.cyan, colors.coral, colors.green] as const;

/** Returns the colour of a member's disc, by their place in a list. */
export const discColor = (index: number): string => COLORS[index % COLORS.length] as string;

interface LetterDiscProps {
  name: string;
  /** Shown instead of the name's first letter. */
  symbol?: string;
  color: string;
  size?: number;
}

/** A disc with a member's first letter, for the mint pages. */
export function LetterDisc({ name, symbol, color, size = 38 }: LetterDiscProps) {
  return (
    <Disc aria-hidden size={size} background={color}>
      <Text
        allowFontScaling={false}
        style={[styles.sign, { fontSize: size * 0.42, color: inkOn(color as HexColor) }]}
      >
        {symbol || [...name][0]?.toUpperCase() || '?'}
      </Text>
    </Disc>
  );
}

const styles = StyleSheet.create({
  sign: { fontWeight: '800' },
});
