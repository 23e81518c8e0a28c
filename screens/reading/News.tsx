/*
 * Lists news with a search field, category filters, pages and a trending block. Category, search
 * and page together decide what is read, and a change of search or category also sets the page
 * back to 1. Typed text reaches the search only after a short delay. The previous listing stays
 * visible during a read, and the featured article is merged into the rows as the first one.
 * Tapping a row opens the blog detail screen with the article's data as params.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { listOf, nested, numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';
import { mediaSource } from '@/api/media';
import { Button, Card, EmptyState, Heading, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Pager } from '@/member-frame/kit/Pager';
import { useDebounced } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { Picture } from '@/platform/Picture';
import { colors, mintType } from '@/theme/colors';
import { pluralize } from '@/utils/pluralize';
import { requireSuccessOr } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { type Article, toArticle } from './parts/article';
import { Tag } from './parts/Tag';
import { colorOf } from './parts/tint';

/**
 * The key does two jobs: readNews leaves out the category filter when it sees it, and server
 * categories with id 0 are dropped from the options so that no second option has the same key.
 */
const ALL = { key: '0', label: 'All' };

const toListing = recordOf({
  featuredArticle: nested('featured', toArticle),
  articles: listOf('articles', toArticle),
  categories: listOf(
    'categories',
    recordOf({ id: numberFrom('id'), name: textFrom('name'), emoji: textFrom('emoji') }),
  ),
  trendingArticles: listOf('trending', toArticle),
  page: numberOr('page', 1),
  pageCount: numberOr('total_pages', 1),
});

/**
 * Only values that differ from the defaults are sent, since spreading false or an empty string
 * adds nothing. Category "4", page 1 and search "quiz" give { blog_id: 4, search: 'quiz' }.
 */
async function readNews(category: string, page: number, search: string) {
  const filters = {
    ...(category !== ALL.key && { blog_id: Number(category) }),
    ...(page > 1 && { page }),
    ...(search && { search }),
  };
  return toListing(requireSuccessOr(await api.getNews(filters), 'Failed to load news'));
}

export default function NewsScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  // Category ids are kept as strings to match the option keys, and readNews turns them back into
  // numbers.
  const [category, setCategory] = useKeptState('category', ALL.key);
  const [search, setSearch] = useKeptState('search', '');
  const [page, setPage] = useKeptState('page', 1);
  // Text moves in three steps: searchText is what the field shows, query is its delayed and
  // trimmed form, and search is what gets read. Starting from the kept search makes the field
  // agree with the results. A trailing space changes searchText but not query, so it starts no new
  // read.
  const [searchText, setSearchText] = useState(search);
  // Without a delay if the field was cleared.
  const query = useDebounced(searchText, searchText ? 350 : 0).trim();
  // A new search starts with its first page.
  useEffectWhen(query !== search, () => {
    // Storing the query makes the two equal again, which ends the condition that triggered this
    // effect.
    setSearch(query);
    setPage(1);
  });
  const load = useCached('news', () => readNews(category, page, search), [category, page, search]);
  // The last results stay until the new ones are loaded.
  const listing = useLastDefined(load.data);
  // These defaults serve the renders before the first listing arrives, so the code below can treat
  // the lists as present.
  const {
    featuredArticle,
    articles = [],
    categories = [],
    trendingArticles = [],
    pageCount = 1,
  } = listing ?? {};

  // The featured article can also be among the articles, and this keeps it from showing twice.
  // Articles without an id are kept because they can't be matched: otherwise a featured article
  // with id 0 would remove every other one with id 0. With 7 featured and 7, 8 and 0 listed, the
  // rows are 7, 8 and 0.
  const otherArticles = articles.filter(({ id }) => !id || id !== featuredArticle?.id);
  // Row 0 is the featured article whenever there is one. The row key and the choice of card both
  // rely on that position.
  const rows = featuredArticle ? [featuredArticle, ...otherArticles] : articles;

  // The second parameter lets the featured card pass its description as the teaser. Of these
  // params, the detail screen uses articleId to load the article and image_url as the spare cover.
  const openArticle = (article: Article, teaser = article.teaser) => {
    const { id, title, date, readTime, visits, cover } = article;
    onNavigate('blog-detail', {
      articleId: id,
      title,
      category: article.category,
      date,
      read_time: readTime,
      teaser,
      visits,
      image_url: cover,
    });
  };
  // Used in two places. The list gets it for when there are no rows, but a featured article means
  // there is always one, so the footer shows the same message itself when a search finds no
  // articles. Clearing the field skips the delay, and the emptied query then resets the search and
  // page.
  const empty = searchText
    ? {
        emoji: '🔍',
        title: `No stories match “${searchText}”`,
        hint: 'Try another word, or clear the search to see everything.',
        action: (
          <Button title="Clear search" variant="secondary" onPress={() => setSearchText('')} />
        ),
      }
    : { emoji: '📰', title: 'No articles yet', hint: 'Check back later for news and updates' };

  // The featured row has a fixed key, so a different featured article keeps the same row. The
  // pager prefers the page number of the listing on screen and uses the requested page only until
  // one exists. Trimming the filter label removes the leading space when a category has no emoji.
  return (
    <MintPage
      title="News & Updates"
      subtitle="Stay up to date with platform news, tips, and community highlights"
      onBack={onBack}
      scroll={false}
    >
      <List
        load={load}
        rows={rows}
        keyOf={({ id }, index) => (index === 0 && featuredArticle ? 'featured' : id || index)}
        steady
        search={{
          value: searchText,
          onChange: setSearchText,
          placeholder: 'Search stories',
        }}
        filters={{
          value: category,
          options: [
            ALL,
            ...categories
              .filter(({ id }) => id !== 0)
              .map(({ id, name, emoji }) => ({
                key: String(id),
                label: `${emoji} ${name}`.trim(),
              })),
          ],
          // Both are set together because the current page may not exist in the new category: page
          // 4 of one could be past the end of another.
          onChange: (key) => {
            setCategory(key);
            setPage(1);
          },
        }}
        loadingText="Loading news..."
        failure={{ retryTitle: 'Try Again' }}
        empty={empty}
        footer={
          <>
            {searchText !== '' && featuredArticle && articles.length === 0 && (
              <EmptyState {...empty} />
            )}
            <Pager page={listing?.page ?? page} pageCount={pageCount} onPage={setPage} />
            {trendingArticles.length > 0 && <TrendingArticles articles={trendingArticles} />}
          </>
        }
      >
        {(article, index) =>
          index === 0 && featuredArticle ? (
            <FeaturedCard
              article={article}
              onPress={() => openArticle(article, article.description)}
            />
          ) : (
            <ArticleRow article={article} onPress={() => openArticle(article)} />
          )
        }
      </List>
    </MintPage>
  );
}

interface ArticleProps {
  article: Article;
  onPress: () => void;
}

/**
 * Shows the description and author, where ArticleRow shows the teaser and view count. That is why
 * opening this card passes the description along.
 */
function FeaturedCard({ article, onPress }: ArticleProps) {
  const { title, category, color, date, description, author, readTime, cover } = article;
  return (
    <Card onPress={onPress}>
      {cover && <Picture source={mediaSource(cover)} style={styles.cover} />}
      <Row style={styles.line}>
        <Tag label={category} color={colorOf(color)} strong />
        <Text style={styles.small}>{date}</Text>
      </Row>
      <Text style={styles.large}>{title}</Text>
      <Text numberOfLines={2} style={styles.text}>
        {description}
      </Text>
      <Text style={styles.small}>{[author, readTime].filter(Boolean).join(' · ')}</Text>
    </Card>
  );
}

function ArticleRow({ article, onPress }: ArticleProps) {
  const { title, category, color, date, teaser, readTime, visits, cover } = article;
  // False when there are no views, so the filter below drops it and "3 min" stands alone without a
  // trailing dot.
  const viewsText = visits > 0 && pluralize(visits, 'view');
  return (
    <Card onPress={onPress} style={styles.row}>
      {cover && <Picture source={mediaSource(cover)} style={styles.thumb} />}
      <View style={styles.words}>
        <Row style={styles.line}>
          <Tag label={category} color={colorOf(color)} />
          <Text style={styles.small}>{date}</Text>
        </Row>
        <Text style={styles.title}>{title}</Text>
        <Text numberOfLines={2} style={styles.text}>
          {teaser}
        </Text>
        <Text style={styles.small}>{[readTime, viewsText].filter(Boolean).join(' · ')}</Text>
      </View>
    </Card>
  );
}

/**
 * The places are simply positions in the order received; nothing is sorted by views here. The
 * caller mounts this block only for a list with entries, so the heading never stands alone.
 */
function TrendingArticles({ articles }: { articles: readonly Article[] }) {
  return (
    <Card>
      <Heading style={styles.title}>Trending</Heading>
      {articles.map(({ id, title, date, visits }, index) => (
        <Row key={id || index} style={styles.trend}>
          <Text style={styles.place}>{index + 1}</Text>
          <View style={styles.words}>
            <Text numberOfLines={2} style={styles.name}>
              {title}
            </Text>
            <Text style={styles.small}>{`${date} - ${pluralize(visits, 'view')}`}</Text>
          </View>
        </Row>
      ))}
    </Card>
  );
}

/**
 * In words, the zero minimum width lets long titles shrink and wrap beside the thumbnail, which
 * has a fixed width of 76.
 */
const styles = StyleSheet.create({
  cover: { aspectRatio: 2, marginBottom: 12, borderRadius: 12, backgroundColor: colors.bg3 },
  line: { flexWrap: 'wrap', gap: 8 },
  small: { fontSize: 13, color: colors.text3 },
  large: { marginTop: 8, fontSize: 20, lineHeight: 26, fontWeight: '800', color: colors.text1 },
  title: { marginTop: 4, fontSize: 16, lineHeight: 22, fontWeight: '700', color: colors.text1 },
  name: { fontSize: 15, lineHeight: 21, fontWeight: '600', color: colors.text1 },
  text: { ...mintType.body, marginVertical: 4 },
  row: { flexDirection: 'row', gap: 12 },
  thumb: { width: 76, height: 76, borderRadius: 10, backgroundColor: colors.bg3 },
  words: { flex: 1, minWidth: 0 },
  trend: { alignItems: 'flex-start', gap: 10, marginTop: 12 },
  place: { minWidth: 20, fontSize: 16, fontWeight: '800', color: colors.greenVal },
});
