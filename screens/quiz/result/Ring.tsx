/*
 * Draws a round's score as a fraction inside a coloured circle, with a caption below it. It keeps
 * no state: score, caption and colour all come from the caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import { colors } from '@/theme/colors';

/** Shown next to the ring instead of praise, while some answers have no verdict. */
export const NOT_ALL_MARKED = 'Not all marked yet';

interface RingProps {
  score: number;
  total: number;
  /** Shown below the score. */
  caption: string;
  /**
   * Colours the border only; the texts keep their own colours.
   */
  color: string;
}

export function Ring({ score, total, caption, color }: RingProps) {
  // Read out as one element, such as "8 of 10 right" followed by the caption, instead of "8/10".
  return (
    <View
      accessible
      aria-label={`${score} of ${total} right, ${caption}`}
      style={[styles.ring, { borderColor: color }]}
    >
      <Text allowFontScaling={false} style={styles.score}>{`${score}/${total}`}</Text>
      <Text allowFontScaling={false} style={styles.under}>
        {caption}
      </Text>
    </View>
  );
}

/**
 * The radius is half the width and height, which makes the circle, so change all three together.
 * The texts inside don't scale with the system font, as the size is fixed.
 */
const styles = StyleSheet.create({
  ring: {
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: 148,
    height: 148,
    marginTop: 16,
    borderWidth: 10,
    borderRadius: 74,
    backgroundColor: colors.bg1,
  },
  score: { fontSize: 34, fontWeight: '800', color: colors.text1 },
  under: { fontSize: 16, fontWeight: '700', color: colors.text2 },
});
