import { createContext, type ReactNode, useContext } from 'react';
import { StyleSheet, useWindowDimensions, View, type ViewProps } from 'react-native';
import { wheelBeside } from '@/platform/wheel';
import { c } from '@/theme/tokens';

/** The maximum width of a page without a wide layout. */
export const MAX_COLUMN_WIDTH = 640;
/** The width of a browser's scroll bar, which is inside the column. */
const SCROLL_BAR_WIDTH = 10;

const MaxWidth = createContext(Number.POSITIVE_INFINITY);

/** For sheets and alerts, which are as narrow as a column even on a wide page. */
export function NarrowContent({ children }: { children: ReactNode }) {
  return <MaxWidth value={MAX_COLUMN_WIDTH - SCROLL_BAR_WIDTH}>{children}</MaxWidth>;
}

/** The width of the page, for sizes that depend on it. In wide windows, most pages are narrower. */
export function usePageWidth(): number {
  return Math.min(useWindowDimensions().width, useContext(MaxWidth));
}

interface ColumnProps extends ViewProps {
  /** Whether the page has a layout for wide windows, and takes the whole window. */
  isWide?: boolean;
}

/** Shows a page in the middle of a wide window. */
export function Column({ isWide, ...page }: ColumnProps) {
  return (
    <View style={styles.window} {...wheelBeside}>
      <MaxWidth value={isWide ? Number.POSITIVE_INFINITY : MAX_COLUMN_WIDTH - SCROLL_BAR_WIDTH}>
        <View {...page} style={[styles.page, !isWide && styles.column]} />
      </MaxWidth>
    </View>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, alignItems: 'center', backgroundColor: c.chip },
  page: { flex: 1, width: '100%', backgroundColor: c.white },
  // A border would make the page narrower on phones.
  column: { maxWidth: MAX_COLUMN_WIDTH, boxShadow: `0 0 0 1px ${c.border}` },
});
