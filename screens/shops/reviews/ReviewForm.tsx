/*
 * Lets a member write or edit a review of one merchant, with one to five stars and an optional
 * text. `useForm` holds the values and calls `send`, which posts them and turns known refusals
 * into readable errors. `check` compares the values with the member's own review on the server.
 * Both set `isPosted`, which Cancel reads to choose between `onDone` and `onCancel`.
 */
import { useRef } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { type Review, socialRepository } from '@/member-frame/data/social';
import { Button, Card, Input, pressedState } from '@/member-frame/kit';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { Icon } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';
import { CHECK_CONNECTION, messageOf } from '@/utils/failure';
import { pluralize } from '@/utils/pluralize';
import { truncate } from '@/utils/typed';

/**
 * Used both to cut the text on each change and as the second number of the counter, so the two
 * stay in step.
 */
const MAX_LENGTH = 1_000;

/**
 * Keys are the codes that `messageOf` reads from an error. A code found here is thrown as a new
 * error with this text; other errors are thrown on unchanged.
 */
const REFUSALS = new Map([
  ['own_business', 'You cannot review your own business.'],
  ['rate_limit_exceeded', 'Too many tries. Wait a minute and try again.'],
]);

interface ReviewFormProps {
  merchantId: number;
  merchantName: string;
  review?: Review;
  onDone: () => void;
  onCancel: () => void;
}

export function ReviewForm({
  merchantId,
  merchantName,
  review,
  onDone,
  onCancel,
}: ReviewFormProps) {
  // A ref rather than state, because it is read only when Cancel is pressed and a change needs no
  // new render. Once true, it stays true while this form is mounted.
  const isPosted = useRef(false);
  // A rating of 0 means that no star is chosen yet, and it keeps the post button disabled. When
  // editing, both values start from the existing review.
  const form = useForm({
    name: `review of merchant ${merchantId}`,
    lifetime: 'sent',
    initial: { rating: review?.rating ?? 0, body: review?.body ?? '' },
    async send({ rating, body }) {
      try {
        const reply = await socialRepository.submitReview(merchantId, rating, body);
        isPosted.current = true;
        return reply.review;
      } catch (error) {
        const reason = REFUSALS.get(messageOf(error));
        throw reason ? new Error(reason) : error;
      }
    },
    alert: 'Could not post your review',
    failure: CHECK_CONNECTION,
    once: {
      name: `review of shop ${merchantId}`,
      describe: () => [`your review of ${merchantName}`, 'posted'],
      // Asks the server whether it already holds this very review. The limit is 1 because only
      // `mine` is used from the reply.
      async check({ rating, body }) {
        const { mine: latest } = await socialRepository.reviews(merchantId, { limit: 1 });
        // Both rating and text must match. With 4 stars and "Good" in the form, a stored review of
        // 5 stars and "Good" gives undefined. So does having no review, since `latest?.rating` is
        // then undefined and the second test isn't reached.
        if (latest?.rating !== rating || latest.body !== body) return undefined;
        isPosted.current = true;
        return latest;
      },
      isHarmless: true,
    },
    onDone,
  });
  const { rating, body } = form.values;
  /** If the member corrected the review while it was being posted, the first one is already public. */
  const cancel = () => (isPosted.current ? onDone() : onCancel());
  return (
    <Card>
      <Text style={type.h3}>{review ? 'Edit your review' : `Review ${merchantName}`}</Text>
      <View style={styles.stars}>
        {[1, 2, 3, 4, 5].map((star) => (
          <Pressable
            key={star}
            role="button"
            aria-label={pluralize(star, 'star')}
            {...pressedState(star === rating)}
            onPress={() => form.change({ rating: star })}
            style={styles.star}
          >
            <Icon name={star <= rating ? 'star' : 'star-outline'} size={30} color={c.orange} />
          </Pressable>
        ))}
      </View>
      <Input
        multiline
        {...form.text('body')}
        onChangeText={(value) => form.change({ body: truncate(value, MAX_LENGTH) })}
        placeholder="What was it like? (optional)"
        aria-label="What was it like? (optional)"
        style={styles.body}
      />
      <Text style={styles.count}>
        {body.length}/{MAX_LENGTH}
      </Text>
      <Text style={type.small}>Your first name and last initial are shown with your review.</Text>
      <View style={styles.buttons}>
        <Button title="Cancel" variant="secondary" onPress={cancel} style={styles.button} />
        <Button
          title={form.busy ? 'Posting…' : 'Post review'}
          busy={form.busy}
          disabled={rating === 0}
          onPress={form.submit}
          style={styles.button}
        />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  stars: { flexDirection: 'row', marginVertical: space.sm, marginLeft: -8 },
  star: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center' },
  body: {
    minHeight: 96,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.sm,
    fontSize: 15,
    textAlignVertical: 'top',
  },
  count: { ...type.tiny, marginVertical: 4, textAlign: 'right' },
  buttons: { flexDirection: 'row', gap: space.sm, marginTop: space.md },
  button: { flex: 1 },
});
