/*
 * Shows figures in one row of equal columns, or two to a row if four or more would be too narrow.
 * The page width and the font scale decide this at each render, and the choice sets the wrapping,
 * the column width and where the dividing lines go.
 */
import { StyleSheet, Text, useWindowDimensions } from 'react-native';
import { Card } from '@/member-frame/kit/Card';
import { usePageWidth } from '@/member-frame/kit/Column';
import { MaybeButton } from '@/member-frame/kit/MaybeButton';
import { FitText } from '@/platform/FitText';
import { Icon, type IconName } from '@/platform/Icon';
import { colors } from '@/theme/colors';

export interface FiguresProps {
  /**
   * Labels serve as React keys, so they must differ within a card.
   */
  figures: readonly {
    label: string;
    value: string | number;
    color?: string;
    icon?: IconName;
    onPress?: () => void;
  }[];
}

/** The width that four names need side by side. Their text grows by a fifth at most. */
const ROOM_FOR_FOUR = 350;

/** A card with a few figures side by side, each above its name. */
export function Figures({ figures }: FiguresProps) {
  const width = usePageWidth();
  const { fontScale } = useWindowDimensions();
  // The width is divided by the text's growth, capped at 1.2 like the labels. A width of 400 stays
  // one row at scale 1, but at scale 1.5 it counts as 333 and gives pairs. Three figures stay in
  // one row.
  const isInPairs = figures.length > 3 && width / Math.min(fontScale, 1.2) < ROOM_FOR_FOUR;
  // In pairs, indexes 0 and 2 begin a row and so get no line at their left.
  const isFirstInRow = (index: number) => (isInPairs ? index % 2 === 0 : index === 0);
  return (
    <Card style={[styles.card, isInPairs && styles.pairs]}>
      {figures.map(({ label, value, color = colors.text1, icon, onPress }, index) => (
        <MaybeButton
          key={label}
          label={`${label}: ${value}`}
          onPress={onPress}
          pressedOpacity={0.6}
          style={[styles.figure, isInPairs && styles.half, !isFirstInRow(index) && styles.ruled]}
        >
          {icon && <Icon name={icon} size={16} color={colors.greenVal} style={styles.icon} />}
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
 * `half` must follow `figure` in the style list: its basis of 50% replaces the zero basis from
 * `flex: 1`, without which the figures would not wrap.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', paddingHorizontal: 0 },
  pairs: { flexWrap: 'wrap', rowGap: 12 },
  half: { flexBasis: '50%' },
  figure: { flex: 1, minWidth: 0, paddingHorizontal: 6 },
  ruled: { borderLeftWidth: StyleSheet.hairlineWidth, borderLeftColor: colors.border },
  icon: { alignSelf: 'center', marginBottom: 2 },
  value: { fontWeight: '800', textAlign: 'center' },
  label: {
    marginTop: 2,
    fontSize: 12,
    fontWeight: '600',
    textAlign: 'center',
    color: colors.text2,
  },
});
