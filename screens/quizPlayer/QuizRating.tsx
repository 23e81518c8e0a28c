/*
 * Lets a member rate a quiz with one to five stars and a comment, or change an earlier rating. The
 * earlier rating is read when the page opens and, once it arrives, is offered to the form as its
 * starting values. The form checks that a star is chosen, sends the rating and then switches the
 * page to a message of thanks. Whether an earlier rating exists decides the wording throughout.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { readQuizRating } from '@/member-frame/data/playedQuizzes';
import { Button } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';

/**
 * Serves twice: as the form's first values and as the state that form.accept is given along with
 * the earlier rating. Both uses have to stay the same object or values. No stars is 0, not a valid
 * rating.
 */
const EMPTY_RATING = { stars: 0, review: '' };

/**
 * The order matters: the word at index 0 belongs to one star and the one at index 4 to five. The
 * length of this list also sets how many stars are drawn.
 */
const RATING_WORDS = ['Poor', 'Fair', 'Good', 'Great!', 'Excellent!'];

interface QuizRatingProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  configId: unknown;
}

/** Rates a quiz with stars and an optional comment. */
export default function QuizRatingScreen({ onNavigate: go, onBack, ...quiz }: QuizRatingProps) {
  // The id arrives with an unknown type, so it is converted before it is used in a request.
  const configId = number(quiz.configId);
  const [isDone, setDone] = useState(false);
  // Without an id there is nothing to look up, and the result is undefined, just as for a quiz
  // that was never rated.
  const { data: earlierRating } = useAsync(
    async () => (configId ? readQuizRating(configId) : undefined),
    [configId],
    { neverAgain: true },
  );
  // Also true while the earlier rating is still loading, so the page opens with the wording for a
  // first rating and changes if one turns up. An earlier rating with 0 stars counts as none.
  const isNew = !earlierRating?.stars;
  const form = useForm({
    name: 'rating',
    initial: EMPTY_RATING,
    // Returns false when a star is chosen, and otherwise the title and text of the message. The
    // review is not checked, as it is optional.
    check: (rating) => !rating.stars && ['Rate the quiz', 'Please select a star rating.'],
    send: async (rating) =>
      configId ? ((await api.rateQuiz(configId, rating.stars, rating.review)) ?? {}) : {},
    alert: 'Error',
    failure: 'Failed to submit rating.',
    // Changes the page after sending and not on the press, so a failed attempt leaves the form and
    // its text in place.
    onDone: () => setDone(true),
  });
  const { stars } = form.values;
  // Doesn't replace what the member has already entered.
  useEffectWhen(!isNew, () => {
    // The earlier comment goes into the form's review field; the two names differ. The defaults
    // cover the type, since this runs when an earlier rating with stars exists.
    const { stars: earlierStars = 0, comment = '' } = earlierRating ?? {};
    form.accept(EMPTY_RATING, { stars: earlierStars, review: comment });
  });

  // The id is unchanged after sending, so the earlier rating is not read again. isNew therefore
  // still tells how things stood when the page opened, and a first rating gets thanks rather than
  // "Updated".
  if (isDone) {
    return (
      <MintPage centred step="done">
        <Headline
          symbol="✨"
          title={isNew ? 'Thanks for rating!' : 'Rating Updated!'}
          text="Your feedback helps improve quiz quality for everyone."
        />
        <Button title="Back to Home" onPress={() => go('home')} />
      </MintPage>
    );
  }
  // With 3 stars, the indexes 0 to 2 are filled and the word is the one at index 2, "Good". With 0
  // stars the lookup at -1 finds nothing and a space is shown. The button is dimmed then but still
  // works, so that pressing it explains what is missing.
  return (
    <MintPage centred>
      <Headline
        symbol="⭐"
        title={isNew ? 'Rate This Quiz' : 'Update Your Rating'}
        text="How was the question quality?"
      />
      <View role="radiogroup" aria-label="Stars" style={styles.stars}>
        {RATING_WORDS.map((word, index) => (
          <Pressable
            key={word}
            role="radio"
            aria-checked={stars === index + 1}
            aria-label={`${index + 1} ${index ? 'stars' : 'star'}, ${word}`}
            onPress={() => form.change({ stars: index + 1 })}
            style={styles.spot}
          >
            <Text allowFontScaling={false} style={[styles.star, index < stars && styles.chosen]}>
              {index < stars ? '★' : '☆'}
            </Text>
          </Pressable>
        ))}
      </View>
      <LiveRegionText style={styles.word}>{RATING_WORDS[stars - 1] ?? ' '}</LiveRegionText>
      <Field
        label="Add a review (optional)"
        placeholder="What did you think about the questions?"
        multiline
        maxLength={500}
        {...form.text('review')}
      />
      <Button
        title={isNew ? 'Submit Rating' : 'Update Rating'}
        busy={form.busy}
        onPress={form.submit}
        style={[styles.send, !stars && styles.dimmed]}
      />
      <TextLink muted title="Skip" onPress={onBack} />
    </MintPage>
  );
}

/**
 * The word's minHeight keeps its line in place before a star is chosen, so the field and the
 * button don't jump when the word appears.
 */
const styles = StyleSheet.create({
  stars: { flexDirection: 'row', justifyContent: 'center' },
  spot: { width: 54, height: 54, alignItems: 'center', justifyContent: 'center' },
  star: { fontSize: 42, lineHeight: 50, color: colors.text3 },
  chosen: { color: colors.gold },
  word: { ...mintType.name, minHeight: 24, marginBottom: space.md, textAlign: 'center' },
  send: { marginTop: space.md, marginBottom: space.sm },
  dimmed: { opacity: 0.5 },
});
