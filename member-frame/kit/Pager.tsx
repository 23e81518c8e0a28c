/*
 * Shows the place in a paged list, with buttons to the pages before and after. The parent owns
 * `page`: a button only asks for another one through `onPage`, and the scroll to the top waits
 * until the new number comes back as a prop.
 */
import { useContext, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { View } from 'react-native';
import { LiveRegionText } from '@/platform/LiveRegion';
import { space } from '@/theme/tokens';
import { Button } from './Button';
import { paletteStyles, usePalette } from './palette';
import { ScrollingPage } from './scrollingPage';

interface PagerProps {
  page: number;
  pageCount: number;
  onPage: (page: number) => void;
  previous?: string;
  next?: string;
}

/**
 * The buttons under a list that shows one page at a time. They scroll to the top once the new page
 * is there.
 */
export function Pager(props: PagerProps) {
  const { page, pageCount, onPage, previous = 'Previous', next = 'Next' } = props;
  const styles = stylesFor(usePalette());
  // Set only by these buttons, so neither the first render nor a page changed from elsewhere
  // scrolls. A ref, as it must not cause a render.
  const isTurning = useRef(false);
  const scrollToTop = useEffectEvent(useContext(ScrollingPage).scrollToTop);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the new page is there when `page` changes
  useLayoutEffect(() => {
    if (isTurning.current) scrollToTop();
    isTurning.current = false;
  }, [page]);
  const goTo = (newPage: number) => {
    // On page 2, "Next" sets this and asks for 3. The effect scrolls once `page` is 3, then clears
    // it.
    isTurning.current = true;
    onPage(newPage);
  };
  // Stands after the hooks, which must run on every render even if the count drops to 1.
  if (pageCount <= 1) return null;
  return (
    <View style={styles.row}>
      <View style={styles.side}>
        {page > 1 && <Button title={previous} variant="secondary" onPress={() => goTo(page - 1)} />}
      </View>
      <LiveRegionText style={styles.place}>
        Page {page} of {pageCount}
      </LiveRegionText>
      <View style={styles.side}>
        {page < pageCount && (
          <Button title={next} variant="secondary" onPress={() => goTo(page + 1)} />
        )}
      </View>
    </View>
  );
}

const stylesFor = paletteStyles((p) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginVertical: space.md },
  side: { flex: 1 },
  place: { fontSize: 14, textAlign: 'center', color: p.soft },
}));
