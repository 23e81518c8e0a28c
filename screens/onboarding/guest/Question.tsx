/*
 * Draws one question of the guest quiz: coins, place, clock, progress bar, question card and
 * answer buttons. It keeps no state of its own: the quiz object passed in supplies the clock, the
 * score and the current turn, and a press goes back to it through `answer`. The turn then decides
 * how the page looks, as `lookOf` turns the chosen and correct ids into one look per answer, and
 * `Answer` turns that look into colours and a spoken label.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import type { Id } from '@/api/methods/route';
import type { RoundQuestion } from '@/member-frame/data/rounds';
import { Heading } from '@/member-frame/kit/Heading';
import { useNewHeading } from '@/platform/tapRule';
import { colors } from '@/theme/colors';
import { twoDigits } from '@/utils/dates';
import { Reward } from './Reward';
import { COINS_EACH, type useGuestQuiz } from './useGuestQuiz';

/**
 * The limit is included: the clock turns red at 5 seconds, not at 6.
 */
const URGENT_SECONDS = 5;

interface QuestionProps {
  quiz: ReturnType<typeof useGuestQuiz>;
  question: RoundQuestion;
  /**
   * Counts from 0, so the page adds 1. For index 2 of 5 questions it shows "Q 3/5" and a bar of
   * 60%, which already counts the question on the page.
   */
  questionIndex: number;
}

export function Question({ quiz, question, questionIndex }: QuestionProps) {
  // `score` is multiplied by `COINS_EACH` to show coins, so it must count right answers, not
  // coins. `secondsLeft` must stay below 60, because the clock puts a fixed "0:" before it: 7 is
  // shown as 0:07.
  const { questions, secondsLeft, score, turn, answer } = quiz;
  const isUrgent = secondsLeft <= URGENT_SECONDS;
  useNewHeading(question.text);
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <View style={styles.row}>
        <Text style={styles.guest}>GUEST</Text>
        <Text style={styles.coins} aria-label={`${score * COINS_EACH} coins`}>
          ● {score * COINS_EACH}
        </Text>
      </View>
      <View style={styles.row}>
        <Text style={styles.place}>
          Q {questionIndex + 1}/{questions.length}
        </Text>
        <Text
          role="timer"
          aria-label={`${secondsLeft} seconds left`}
          style={[styles.clock, isUrgent && styles.hurry]}
        >
          0:{twoDigits(secondsLeft)}
        </Text>
      </View>
      <View style={styles.track}>
        <View
          style={[styles.bar, { width: `${((questionIndex + 1) / questions.length) * 100}%` }]}
        />
      </View>
      {turn?.isCorrect && <Reward />}
      <View style={styles.card}>
        <Heading style={styles.question} level={1}>
          {question.text || 'Loading...'}
        </Heading>
      </View>
      {question.answers.map(({ id, text }, index) => (
        <Answer
          key={id}
          letter={String.fromCharCode(65 + index)}
          text={text}
          look={lookOf(id, turn?.chosenId, turn?.correctId)}
          disabled={turn?.chosenId !== undefined}
          onPress={() => answer(id)}
        />
      ))}
      <Text style={styles.hint}>Sign up to keep your coins & earn rewards</Text>
    </ScrollView>
  );
}

type Look = 'neutral' | 'chosen' | 'right' | 'wrong';

/**
 * Until the correct id is known, only the chosen answer stands out. After that, the right answer
 * is marked whether or not it was chosen. With 2 chosen and 3 correct, 2 is 'wrong', 3 is 'right'
 * and the others stay 'neutral'.
 */
function lookOf(id: Id, chosenId?: Id, correctId?: Id): Look {
  if (correctId === undefined) return id === chosenId ? 'chosen' : 'neutral';
  if (id === correctId) return 'right';
  return id === chosenId ? 'wrong' : 'neutral';
}

interface AnswerProps {
  letter: string;
  text: string;
  look: Look;
  disabled: boolean;
  onPress: () => void;
}

/**
 * Added to the spoken label, since colour alone doesn't reach a screen reader. The other two looks
 * add nothing, so a choice without a result is read as plain text.
 */
const RESULTS: Partial<Record<Look, string>> = { right: ', right answer', wrong: ', wrong answer' };

/**
 * A 'chosen' answer already gets the green border and background of a right one, but its letter
 * and text change colour only with the result. The label leaves out the letter, so a screen reader
 * hears just the answer and its result.
 */
function Answer({ letter, text, look, disabled, onPress }: AnswerProps) {
  return (
    <Pressable
      role="button"
      aria-label={`${text}${RESULTS[look] ?? ''}`}
      disabled={disabled}
      style={[styles.answer, look === 'wrong' ? styles.wrong : look !== 'neutral' && styles.good]}
      onPress={onPress}
    >
      <View
        style={[
          styles.letter,
          look === 'right' && { backgroundColor: colors.greenVal },
          look === 'wrong' && { backgroundColor: colors.red },
        ]}
      >
        <Text style={[styles.letterText, (look === 'right' || look === 'wrong') && styles.white]}>
          {letter}
        </Text>
      </View>
      <Text
        style={[
          styles.answerText,
          look === 'right' && styles.rightText,
          look === 'wrong' && styles.wrongText,
        ]}
      >
        {text}
      </Text>
    </Pressable>
  );
}

/**
 * Later entries in a style array win, so `hurry` and the result styles only need to name what they
 * change. `Reward` is placed against this layout: the page padding of 18 and the clock's minimum
 * width of 62 take up 80 from the right, and `Reward` starts at 96. A wider clock or more padding
 * needs a new offset there. The equal-width digits keep the clock's text from shifting as it
 * counts.
 */
const styles = StyleSheet.create({
  page: {
    flexGrow: 1,
    width: '100%',
    maxWidth: 460,
    alignSelf: 'center',
    padding: 18,
    backgroundColor: colors.bg1,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginBottom: 12,
  },
  guest: {
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 10,
    overflow: 'hidden',
    fontSize: 11,
    fontWeight: '800',
    color: colors.goldVal,
    backgroundColor: colors.goldBg,
  },
  coins: { fontSize: 16, fontWeight: '800', color: colors.goldVal },
  place: { fontSize: 15, fontWeight: '700', color: colors.text2 },
  clock: {
    minWidth: 62,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: 12,
    fontSize: 16,
    fontWeight: '800',
    fontVariant: ['tabular-nums'],
    textAlign: 'center',
    color: colors.text1,
  },
  hurry: { borderColor: colors.red, color: colors.red },
  track: { height: 6, borderRadius: 3, overflow: 'hidden', backgroundColor: colors.track },
  bar: { height: 6, borderRadius: 3, backgroundColor: colors.green },
  card: {
    marginTop: 16,
    marginBottom: 6,
    padding: 18,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: 18,
    backgroundColor: colors.bg2,
  },
  question: { fontSize: 19, lineHeight: 26, fontWeight: '700', color: colors.text1 },
  answer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    marginTop: 10,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: 14,
    backgroundColor: colors.bg1,
  },
  good: { borderColor: colors.green, backgroundColor: colors.greenBg },
  wrong: { borderColor: colors.red, backgroundColor: colors.redBg },
  letter: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: colors.bg3,
  },
  letterText: { fontSize: 14, fontWeight: '800', color: colors.text2 },
  white: { color: colors.bg1 },
  answerText: { flex: 1, fontSize: 16, lineHeight: 22, color: colors.text1 },
  rightText: { fontWeight: '700', color: colors.greenVal },
  wrongText: { color: colors.red },
  hint: { marginTop: 22, fontSize: 13, textAlign: 'center', color: colors.text3 },
});
