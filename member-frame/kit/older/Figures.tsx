/*
 * Puts figures in one row of equal columns, whatever their number, with a line between neighbours.
 * Each column is its own `MaybeButton`, so one figure can have an `onPress` while the next has
 * none.
 */
import { StyleSheet, Text } from 'react-native';
import { FitText } from '../../../platform/FitText';
import { colors } from '../../../theme/colors';
import { Card } from '../Card';
import { MaybeButton } from '../MaybeButton';

interface FiguresProps {
  /**
   * The label is the React key as well as the visible name, so it must be unique in the card.
   */
  figures: readonly {
    label: string;
    value: string | number;
    color?: string;
    onPress?: () => void;
  }[];
}

/** A card with a few figures side by side, each over its name. */
export function Figures({ figures }: FiguresProps) {
  return (
    <Card style={styles.card}>
      {figures.map(({ label, value, color = colors.text1, onPress }, place) => (
        <MaybeButton
          key={label}
          label={`${label}: ${value}`}
          onPress={onPress}
          pressedOpacity={0.6}
          style={[styles.figure, place > 0 && styles.ruled]}
        >
          <FitText size={20} style={[styles.value, { color }]}>
            {value}
          </FitText>
          <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.label}>
            {label}
          </Text>
        </MaybeButton>
      ))}
    </Card>
  );
}

/**
 * `flex: 1` with `minWidth: 0` keeps the columns equal even if one value is long. The card has no
 * horizontal padding, as each figure brings its own.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', paddingHorizontal: 0 },
  figure: { flex: 1, minWidth: 0, paddingHorizontal: 6 },
  ruled: { borderLeftWidth: StyleSheet.hairlineWidth, borderLeftColor: colors.border },
  value: { fontWeight: '800', textAlign: 'center' },
  label: {
    marginTop: 2,
    fontSize: 12,
    fontWeight: '600',
    textAlign: 'center',
    color: colors.text2,
  },
});
