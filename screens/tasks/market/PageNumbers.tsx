/*
 * Draws page buttons between two arrows, with a line of text that gives the current position. The
 * component holds no page of its own: a press scrolls to the top and hands the new number to
 * onPage, and the buttons change once the owner passes that number back as page.
 */
import { useContext } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { ScrollingPage } from '@/member-frame/kit/scrollingPage';
import { Icon, type IconName } from '@/platform/Icon';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';
import { pageNumbers } from './filters';

/**
 * Pages count from 1 up to and including pageCount.
 */
interface PageNumbersProps {
  page: number;
  pageCount: number;
  /** Whether the member has turned to this page, which is then read out. */
  isTurned?: boolean;
  onPage: (page: number) => void;
}

/**
 * The position text gets the 'status' role only after the member has turned a page, so the first
 * display isn't announced as a change. Gaps are keyed by their index because several could appear
 * in one row, and the number keys can't clash with the "gap" prefix.
 */
export function PageNumbers({ page, pageCount, isTurned, onPage }: PageNumbersProps) {
  const { scrollToTop } = useContext(ScrollingPage);
  // Must come after useContext, since React needs the same hooks to run on every render, even when
  // the page count drops to 1.
  if (pageCount <= 1) return null;
  // Arrows and numbers share this step, so both bring the member back to the start of the list.
  // Pressing the current number never gets here, which avoids a scroll without a new page.
  const goToPage = (newPage: number) => {
    scrollToTop();
    onPage(newPage);
  };
  return (
    <View style={styles.pages}>
      <View style={styles.row}>
        <Arrow
          label="Previous page"
          icon="chevron-back"
          onPress={page > 1 ? () => goToPage(page - 1) : undefined}
        />
        {pageNumbers(page, pageCount).map((number, index) =>
          number === '...' ? (
            // biome-ignore lint/suspicious/noArrayIndexKey: a gap is nothing but its place
            <Text key={`gap ${index}`} style={styles.gap}>
              ...
            </Text>
          ) : (
            <Pressable
              key={number}
              role="button"
              aria-label={`Page ${number}`}
              aria-current={number === page ? 'page' : undefined}
              onPress={() => number !== page && goToPage(number)}
              style={[styles.page, number === page && styles.current]}
            >
              <Text style={[styles.number, number === page && styles.currentNumber]}>{number}</Text>
            </Pressable>
          ),
        )}
        <Arrow
          label="Next page"
          icon="chevron-forward"
          onPress={page < pageCount ? () => goToPage(page + 1) : undefined}
        />
      </View>
      <LiveRegionText role={isTurned ? 'status' : undefined} style={styles.place}>
        {`Page ${page} of ${pageCount}`}
      </LiveRegionText>
    </View>
  );
}

/**
 * A missing onPress is what turns the arrow off: it is then disabled, announced as such and faded.
 * On page 1 of 3, "Previous page" gets no handler, while "Next page" leads to 2.
 */
function Arrow({ label, icon, onPress }: { label: string; icon: IconName; onPress?: () => void }) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={!onPress}
      disabled={!onPress}
      onPress={onPress}
      style={[styles.page, !onPress && styles.off]}
    >
      <Icon name={icon} size={18} color={colors.text1} />
    </Pressable>
  );
}

/**
 * The style called page is shared by numbers and arrows, which keeps their touch areas the same
 * size.
 */
const styles = StyleSheet.create({
  pages: { alignItems: 'center', gap: 6, marginBottom: 18 },
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 2 },
  page: {
    minWidth: 38,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
  },
  current: { backgroundColor: colors.btnBg },
  off: { opacity: 0.35 },
  number: { fontSize: 15, fontWeight: '600', color: colors.text1 },
  currentNumber: { color: colors.btnInk },
  gap: { alignSelf: 'center', fontSize: 15, color: colors.text3 },
  place: { fontSize: 13, color: colors.text2 },
});
