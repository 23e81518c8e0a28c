/*
 * Shows tips for quiz creators one page at a time, with a featured tip, a popular list and a
 * button that leads to quiz creation. The page number is the state that drives the cached read.
 * The last loaded page stays on screen while another is read, so the page asked for and the page
 * shown can differ for a while. Paging and pulling to refresh both work by changing that number,
 * or by reading again when it is already the wanted one.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { listOf, nested, numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';
import { Async, Button, Card, EmptyState, Heading, Row } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Pager } from '@/member-frame/kit/Pager';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { colors, mintType } from '@/theme/colors';
import { formatWhole } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import { requireSuccessOr } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { Tag } from './parts/Tag';

/**
 * The server's field names appear only in these readers, so a renamed field such as read_time is
 * changed here and the cards stay as they are.
 */
const toTip = recordOf({
  id: numberFrom('id'),
  emoji: textFrom('emoji'),
  category: textFrom('category'),
  readTime: textFrom('read_time'),
  title: textFrom('title'),
  teaser: textFrom('teaser'),
  author: textFrom('author'),
  date: textFrom('date'),
  visits: numberFrom('visits'),
});

/**
 * Derived from the reader, so a field added there reaches the type without a second edit.
 */
type Tip = ReturnType<typeof toTip>;

/**
 * The fallback of 1 for both paging numbers describes a single page, for replies that carry no
 * paging.
 */
const toTips = recordOf({
  featuredTip: nested('featured', toTip),
  tips: listOf('tips', toTip),
  popularTips: listOf('popular', toTip),
  page: numberOr('page', 1),
  pageCount: numberOr('total_pages', 1),
});

/**
 * Page 1 is asked for with no filter at all, while page 3 sends { page: 3 }.
 */
const readTips = async (page: number) =>
  toTips(
    requireSuccessOr(await api.getCreatorTips(page > 1 ? { page } : {}), 'Failed to load tips'),
  );

export default function CreatorTipsScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  // This is the page asked for. The pager shows the page number from the loaded data instead.
  const [page, setPage] = useKeptState('page', 1);
  const load = useCached('creator tips', () => readTips(page), [page]);
  // The last page stays until the next one is loaded.
  const data = useLastDefined(load.data);
  // Used as it is on page 1. On later pages the spread keeps its other fields and only onRefresh
  // is replaced, by a return to page 1, which starts a read through the changed dependency.
  const refresh = pullToRefresh(load);
  // If a page failed to load, this loads it again.
  const goToPage = (next: number) => (next === page ? load.refresh() : setPage(next));
  // Once there is data, Async is told that nothing is loading and nothing failed, so the old tips
  // stay even if the next page fails. Say page 2 is shown and page 3 failed: the state is already
  // 3, so setting it again would change nothing, and goToPage refreshes instead. Before the first
  // data, load passes through untouched and the loading text or retry button can appear.
  return (
    <MintPage
      title="Tips for Quiz Creators"
      subtitle="Best practices to grow your audience and create better quizzes"
      onBack={onBack}
      refresh={page > 1 ? { ...refresh, onRefresh: () => setPage(1) } : refresh}
    >
      <Async
        load={data ? { ...load, data, loading: false, error: undefined } : load}
        loadingText="Loading creator tips..."
        failure={{ retryTitle: 'Try Again' }}
      >
        {({ featuredTip, tips, popularTips, ...paging }) => (
          <>
            {featuredTip && <TipCard tip={featuredTip} isFeatured />}
            {tips.map((tip, index) => (
              <TipCard key={tip.id || index} tip={tip} />
            ))}
            {tips.length === 0 && !featuredTip && (
              <EmptyState
                emoji="💡"
                title="No tips yet"
                hint="Check back later for creator tips and guides"
              />
            )}
            <Pager page={paging.page} pageCount={paging.pageCount} onPage={goToPage} />
            {popularTips.length > 0 && (
              <Card>
                <Heading style={styles.title}>Most Popular</Heading>
                {popularTips.map(({ id, title, visits }, index) => (
                  <Row key={id || index} style={styles.row}>
                    <Text style={styles.place}>{index + 1}</Text>
                    <Text numberOfLines={2} style={styles.name}>
                      {title}
                    </Text>
                    <Text style={styles.small}>{formatWhole(visits)}</Text>
                  </Row>
                ))}
              </Card>
            )}
          </>
        )}
      </Async>
      <Card tone="good" style={styles.call}>
        <Heading style={styles.title}>Ready to create?</Heading>
        <Text style={styles.text}>
          Your first quiz is free. AI generates 10 questions in seconds.
        </Text>
        <Button title="Create a Quiz" onPress={() => onNavigate('creator-challenge')} />
      </Card>
    </MintPage>
  );
}

/**
 * A featured tip gets the warn tone and leaves out the category and view count. Its reading time
 * is printed as received, while other cards add a word: "5 min" becomes "5 min read".
 */
function TipCard({ tip, isFeatured }: { tip: Tip; isFeatured?: boolean }) {
  const { emoji, category, readTime, title, teaser, author, date, visits } = tip;
  // Conditions are written as comparisons because React would render a bare 0 from visits, and
  // React Native doesn't accept text outside a Text. Author and date are filtered before joining,
  // so a missing one leaves no stray dot.
  return (
    <Card tone={isFeatured ? 'warn' : undefined}>
      <Row style={styles.head}>
        {emoji !== '' && <Text style={styles.emoji}>{emoji}</Text>}
        <View style={styles.end}>
          {!isFeatured && <Tag label={category} color={colors.greenVal} />}
          {readTime !== '' && (
            <Text style={styles.small}>{isFeatured ? readTime : `${readTime} read`}</Text>
          )}
        </View>
      </Row>
      <Text style={styles.title}>{title}</Text>
      {teaser !== '' && <Text style={styles.text}>{teaser}</Text>}
      <Row style={styles.foot}>
        <Text style={styles.small}>{[author, date].filter(Boolean).join(' · ')}</Text>
        {!isFeatured && visits > 0 && <Text style={styles.small}>{pluralize(visits, 'view')}</Text>}
      </Row>
    </Card>
  );
}

/**
 * The automatic left margin on end keeps that column at the right edge when there is no emoji.
 * With one child, space-between alone would put it on the left.
 */
const styles = StyleSheet.create({
  head: { justifyContent: 'space-between', gap: 10 },
  emoji: { fontSize: 26 },
  end: { alignItems: 'flex-end', gap: 4, marginLeft: 'auto' },
  title: { marginTop: 4, fontSize: 17, lineHeight: 23, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, marginTop: 4 },
  foot: { flexWrap: 'wrap', justifyContent: 'space-between', gap: 8, marginTop: 8 },
  small: { fontSize: 13, color: colors.text3 },
  row: { alignItems: 'flex-start', gap: 10, marginTop: 12 },
  place: { minWidth: 20, fontSize: 16, fontWeight: '800', color: colors.greenVal },
  name: { flex: 1, fontSize: 15, lineHeight: 21, fontWeight: '600', color: colors.text1 },
  call: { gap: 8 },
});
