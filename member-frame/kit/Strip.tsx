import { ScrollView, type ScrollViewProps, StyleSheet } from 'react-native';
import { space } from '../../theme/tokens';

interface StripProps extends Pick<ScrollViewProps, 'role' | 'aria-label' | 'style' | 'children'> {
  gap?: number;
}

/** A row that scrolls sideways, from edge to edge of the window. */
export const Strip = ({ gap = space.sm, style, ...row }: StripProps) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    keyboardShouldPersistTaps="handled"
    style={[styles.strip, style]}
    contentContainerStyle={[styles.row, { gap }]}
    {...row}
  />
);

const styles = StyleSheet.create({
  strip: { flexGrow: 0, marginHorizontal: -space.lg },
  row: { paddingHorizontal: space.lg },
});
