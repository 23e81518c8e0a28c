/*
 * Shows the ratings and reviews of a merchant: a summary with star bars, the cards, and a form for
 * the member's own review. One load, keyed by merchant and star filter, supplies the data. `limit`
 * sits outside that key and is read when a load runs. Filtering changes the key, while showing
 * more or posting calls `refresh` directly. Until there is data, a single card tells of loading or
 * failure.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { type ReviewList, socialRepository } from '@/member-frame/data/social';
import { Button, Card, Heading } from '@/member-frame/kit';
import { useAsync } from '@/member-frame/kit/useAsync';
import { LiveRegionText } from '@/platform/LiveRegion';
import { Touch } from '@/platform/Touch';
import { c, space, type } from '@/theme/tokens';
import { ReviewCard } from './ReviewCard';
import { ReviewForm } from './ReviewForm';
import { Summary } from './Summary';

const PAGE_SIZE = 6;
const FAILED = 'Reviews could not load.';

interface MerchantReviewsProps {
  merchantId: number;
  merchantName: string;
  /** Called after the member has posted a review. */
  onChanged?: () => void;
}

/** Shows the reviews of a shop, and lets the member write one. */
export function MerchantReviews({ merchantId, merchantName, onChanged }: MerchantReviewsProps) {
  // Undefined means no filter. A number is sent with the request and also marks the active bar in
  // the summary.
  const [stars, setStars] = useState<number>();
  /** Not a dependency of the load, so that the reviews stay on the page if more can't be loaded. */
  const limit = useRef(PAGE_SIZE);
  // The form is drawn outside the `data` branch, so it doesn't depend on whether the reviews could
  // be loaded.
  const [isWriting, setWriting] = useState(false);
  const reviews = useAsync(
    () => socialRepository.reviews(merchantId, { stars, limit: limit.current }),
    [merchantId, stars],
  );
  const { data, error } = reviews;
  // This can be the fixed text even when there is no error, so the markup tests `error` before
  // showing it.
  const problem = reviews.followsSuccess ? error : FAILED;
  const ownReview = data?.mine;

  // Pressing the active bar again clears the filter: with 4 active, 4 gives undefined and 2 gives
  // 2.
  function filterByStars(newStars: number) {
    setStars(newStars === stars ? undefined : newStars);
    // Starts the new filter at the first page. React doesn't render again before this handler
    // ends, so the load for the new filter reads this value although it is set after `setStars`.
    limit.current = PAGE_SIZE;
  }
  // Takes the number of reviews on the page, not the total: with 6 shown, the next load asks for
  // 12. No offset is sent, so the reviews already shown are asked for again along with the new
  // ones.
  function showMore(count: number) {
    // Must come before `refresh`, or the load would ask for the old number again.
    limit.current = count + PAGE_SIZE;
    reviews.refresh();
  }
  // Reloads with the current filter and limit, so that the summary and cards take in the posted
  // review. `onChanged` is called without waiting for that reload. The form also ends up here if
  // Cancel is pressed after a post went through.
  function handlePosted() {
    setWriting(false);
    reviews.refresh();
    onChanged?.();
  }

  return (
    <View>
      <View style={styles.head}>
        <Heading style={[type.h2, styles.title]}>Ratings & reviews</Heading>
        {!isWriting && data?.canReview && (
          <Button
            title={ownReview ? 'Edit your review' : 'Write a review'}
            icon="pencil"
            variant="secondary"
            onPress={() => setWriting(true)}
          />
        )}
      </View>
      {isWriting && (
        <ReviewForm
          merchantId={merchantId}
          merchantName={merchantName}
          review={ownReview}
          onDone={handlePosted}
          onCancel={() => setWriting(false)}
        />
      )}
      {data ? (
        <>
          <Summary summary={data.summary} stars={stars} onStars={filterByStars} />
          {ownReview?.state === 'hidden' && <HiddenNotice />}
          {stars !== undefined && <FilterNotice stars={stars} onAll={() => setStars(undefined)} />}
          <ReviewCards list={data} stars={stars} />
          {error && (
            <LiveRegionText urgent style={type.small}>
              {problem}
            </LiveRegionText>
          )}
          {data.total > data.reviews.length && (
            <Button
              title={`See all ${data.total} reviews`}
              variant="secondary"
              busy={reviews.refreshing}
              onPress={() => showMore(data.reviews.length)}
              style={styles.more}
            />
          )}
        </>
      ) : (
        <Card>
          <Text style={type.small}>{error ? problem : 'Loading reviews…'}</Text>
          {error && (
            <Button
              title="Try again"
              variant="secondary"
              onPress={reviews.refresh}
              style={styles.more}
            />
          )}
        </Card>
      )}
    </View>
  );
}

/**
 * Shows the cards, or a message if there are none. With a filter on, the message names the star
 * count. Without one, the invitation to be first is added only if `canReview` is set. Filters run
 * from 1 to 5, so testing `stars` for truth is enough.
 */
function ReviewCards({ list, stars }: { list: ReviewList; stars?: number }) {
  if (list.reviews.length > 0) {
    return (
      <View style={styles.cards}>
        {list.reviews.map((review) => (
          <ReviewCard key={review.id} review={review} />
        ))}
      </View>
    );
  }
  return (
    <Card>
      <Text style={type.h3}>{stars ? `No ${stars}-star reviews.` : 'No reviews yet.'}</Text>
      {!stars && list.canReview && (
        <Text style={type.small}>Been here? Yours would be the first.</Text>
      )}
    </Card>
  );
}

/**
 * A second way to clear the filter, besides pressing the active bar again.
 */
function FilterNotice({ stars, onAll }: { stars: number; onAll: () => void }) {
  return (
    <View style={styles.filtered}>
      <Text style={type.small}>Showing {stars}-star reviews</Text>
      <Touch role="button" hitSlop={12} onPress={onAll}>
        <Text style={styles.all}>Show all</Text>
      </Touch>
    </View>
  );
}

/**
 * Depends on the state of the member's own review, not on the list below, so it also shows while a
 * filter is on.
 */
function HiddenNotice() {
  return (
    <Card tone="warn">
      <Text style={type.h3}>Your review is hidden</Text>
      <Text style={type.small}>
        A moderator hid it. Other members cannot see it; editing it does not bring it back.
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.sm,
    marginVertical: space.md,
  },
  title: { flexShrink: 1 },
  cards: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  more: { marginTop: space.md },
  filtered: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    marginBottom: space.md,
  },
  all: { fontSize: 13, fontWeight: '700', color: c.greenDark },
});
