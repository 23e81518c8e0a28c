/*
 * Shows one category of quizzes page by page and narrows the visible page by entry fee. The
 * category code and the page number decide what is loaded; the fee tier is applied afterwards to
 * the rows already here and causes no request. If the server refuses with a redirect, the member
 * is forwarded to the catalogue. Where the reply doesn't hold the requested page, a button to the
 * catalogue takes the place of the pager.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type CategoryQuiz, readQuizCategory } from '@/member-frame/data/quizCategory';
import { Async, Button, EmptyState } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { toMemberText } from '@/member-frame/kit/errorText';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Pager } from '@/member-frame/kit/Pager';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import { ENTRY_LADDER } from '@/utils/quizPay';
import { Refused } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { CategoryCard } from './category/CategoryCard';

/**
 * The entry for All has no fee, and Free has a fee of 0. The rest follow the ladder: a fee of 0.5
 * would get the key 0.5 and the label $0.50.
 */
const TIERS = [
  { key: 'All', label: 'All' },
  { key: 'Free', label: 'Free', fee: 0 },
  ...ENTRY_LADDER.map((fee) => ({ key: `${fee}`, label: `$${fee.toFixed(2)}`, fee })),
];

interface CategoryDetailProps extends Pick<ScreenProps, 'onNavigate' | 'onForward' | 'onBack'> {
  categoryCode: string;
}

/** The quizzes of one category, with a filter by entry fee. */
export default function CategoryDetailScreen(props: CategoryDetailProps) {
  const { categoryCode, onNavigate: go, onForward, onBack } = props;
  // Setting the page changes a dependency of the load below and so fetches other rows, whereas the
  // tier is no dependency.
  const [page, setPage] = useKeptState('page', 1);
  const [tier, setTier] = useKeptState('tier', 'All');
  // Replaces this page, as Back would only lead here again.
  const openCatalogue = () => onForward('explore');
  // biome-ignore lint/correctness/useExhaustiveDependencies: `openCatalogue` doesn't change what is loaded
  const load = useCached('quiz category', () => readCategory(openCatalogue, categoryCode, page), [
    categoryCode,
    page,
  ]);

  // Gives undefined for All and 0 for Free, so the result must be compared with a fee and not
  // tested for truth.
  const feeOf = (key: string) => TIERS.find((one) => one.key === key)?.fee;
  // All has to be tested first, because its undefined fee would match no priced quiz. The
  // comparison is exact: a quiz whose fee is neither 0 nor on the ladder appears under All alone.
  const isInTier = ({ fee }: CategoryQuiz) => tier === 'All' || fee === feeOf(tier);
  return (
    <MintPage backLabel="‹ Back to Categories" onBack={onBack} refresh={pullToRefresh(load)}>
      <Async
        load={load}
        loadingText="Loading category..."
        failure={{
          title: 'Could not load',
          text: toMemberText(load.error, 'Failed to load category'),
          retryTitle: 'Retry',
        }}
      >
        {(category) => {
          // Holds the matches of the loaded page, so its count can be smaller than the category's
          // total in the headline. If it is empty, Show All is offered unless All is already
          // chosen.
          const quizzes = category.rows.filter(isInTier);
          return (
            <>
              <Headline
                symbol={category.emoji}
                title={category.name}
                text={pluralize(category.quizCount, 'quiz', 'quizzes')}
              />
              {category.description !== '' && (
                <Text style={styles.text}>{category.description}</Text>
              )}
              <Chips value={tier} options={TIERS} onChange={setTier} />
              <LiveRegionText style={styles.count}>
                {pluralize(quizzes.length, 'challenge')}
              </LiveRegionText>
              {quizzes.map((quiz, index) => (
                <CategoryCard
                  key={quiz.id || index}
                  quiz={quiz}
                  onPress={() => go('quiz-detail', { config: quiz.config })}
                />
              ))}
              {quizzes.length === 0 && (
                <EmptyState
                  emoji="🔍"
                  title="No quizzes for this tier."
                  action={
                    tier !== 'All' && <Button title="Show All" onPress={() => setTier('All')} />
                  }
                />
              )}
              <View style={styles.pager}>
                {category.isRequestedPage ? (
                  <Pager
                    page={category.page}
                    pageCount={category.pageCount}
                    onPage={setPage}
                    previous="← Prev"
                    next="Next →"
                  />
                ) : (
                  <Button title="Find the others in Explore" onPress={() => go('explore')} />
                )}
              </View>
            </>
          );
        }}
      </Async>
    </MintPage>
  );
}

/** The server can also refuse a category and send the member to the whole catalogue. */
async function readCategory(onRedirect: () => void, code: string, page: number) {
  try {
    // The await is needed: without it, a rejected promise would leave this function without
    // passing through the catch.
    return await readQuizCategory(code, page);
  } catch (error) {
    // Other errors, and refusals without a redirect, skip the navigation and reach the screen
    // simply as a failed load.
    if (error instanceof Refused && error.reply.redirect) onRedirect();
    // Thrown on even after the redirect, because there is no category to return and the load must
    // not count as successful.
    throw error;
  }
}

const styles = StyleSheet.create({
  text: { marginBottom: space.md, fontSize: 15, lineHeight: 22, color: colors.text2 },
  count: { marginBottom: space.sm, fontSize: 14, fontWeight: '600', color: colors.text2 },
  pager: { marginTop: space.sm },
});
