import { ScrollView, type ScrollViewProps } from 'react-native';
import { space } from '@/theme/tokens';

interface StripProps extends Pick<ScrollViewProps, 'role' | 'aria-label' | 'style' | 'children'> {
  gap?: number;
  /** The distance of the page's content from the window's edge. */
  gutter?: number;
}

/** A row that scrolls sideways, from edge to edge of the window. */
export const Strip = ({ gap = space.sm, gutter = space.lg, style, ...row }: StripProps) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    keyboardShouldPersistTaps="handled"
    style={[{ flexGrow: 0, flexShrink: 0, marginHorizontal: -gutter }, style]}
    contentContainerStyle={{ gap, paddingHorizontal: gutter }}
    {...row}
  />
);
