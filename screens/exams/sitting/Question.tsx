/*
 * Draws the current question of an exam attempt: a bar with the clock and the place in the exam,
 * then the question with its answers and a review flag. Both components find the question through
 * `questionIndexOf`, so the number in the bar and the question below it agree. No choice is held
 * in local state. A press passes indexes to the attempt service, and the chosen answer and the
 * flag are read back from the `attempt` prop, so a press shows only when a parent renders with the
 * changed attempt.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Heading, Progress } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { InSight } from '@/member-frame/kit/InSight';
import { useIsLow } from '@/member-frame/kit/metrics';
import { Icon } from '@/platform/Icon';
import { useNewHeading } from '@/platform/tapRule';
import {
  type ExamAttempt,
  examCounts,
  setExamAnswer,
  toggleExamFlag,
} from '@/services/examAttempt';
import { c, radius, space, type } from '@/theme/tokens';
import { ClockPill } from './ClockPill';

/**
 * Option 0 gets A and option 5 gets F. A seventh option has no letter here, but it is still drawn
 * and can be chosen, because answers are saved by index and not by letter.
 */
const LETTERS = ['A', 'B', 'C', 'D', 'E', 'F'];

/** Returns the index of the current question. */
export const questionIndexOf = ({ position, questions }: ExamAttempt): number =>
  Math.min(position, questions.length - 1);

/** The time left, and the number of the question. */
export function QuestionTop({ attempt }: { attempt: ExamAttempt }) {
  const { total } = examCounts(attempt);
  // The index counts from 0, so index 6 is shown as question 7. A position past the end stays at
  // the last question.
  const questionNumber = questionIndexOf(attempt) + 1;
  // Measures how far the member has come, not how much is answered. Question 7 of 40 gives 17.5,
  // shown as 18%, and the last question shows 100% even while it has no answer.
  const progress = Math.round((questionNumber / total) * 100);
  return (
    <>
      <View style={styles.bar}>
        <ClockPill attempt={attempt} hasFinishNow />
        <Text style={styles.place}>{`Question ${questionNumber} of ${total} · ${progress}%`}</Text>
      </View>
      <Progress pct={progress} accessibilityLabel="Questions" />
    </>
  );
}

export function Question({ attempt }: { attempt: ExamAttempt }) {
  const index = questionIndexOf(attempt);
  // Undefined when the attempt has no questions, as the index is then -1. The `?.` below depends
  // on this case.
  const question = attempt.questions[index];
  useNewHeading(question?.text);
  // The comparison with `true` turns a missing entry into false, so a question that was never
  // flagged needs no entry.
  const isFlagged = attempt.flagged[index] === true;
  // A small phone needs the room above for the answers.
  const isLow = useIsLow();
  // Built once and placed in one of two spots: between the question and its answers, or below
  // everything on a low screen. The two conditions exclude each other, so it is drawn exactly
  // once. The spoken label says what a press will do, while the visible words say how things stand
  // now.
  const flagButton = (
    <Pressable
      role="button"
      aria-label={isFlagged ? 'Remove the review flag' : 'Flag this question for review'}
      onPress={() => toggleExamFlag(index)}
      style={styles.flag}
    >
      <Icon
        name={isFlagged ? 'bookmark' : 'bookmark-outline'}
        size={18}
        color={isFlagged ? c.orange : c.muted}
      />
      <Text style={[styles.flagWords, isFlagged && styles.flagged]}>
        {isFlagged ? 'Flagged for review' : 'Flag for review'}
      </Text>
    </Pressable>
  );
  // An unanswered question has no stored answer, which equals no index, so no option is marked.
  // Pressing the chosen option stores the same index again and does not clear it.
  return (
    <>
      <Text style={styles.exam}>{attempt.certificationName.toUpperCase()}</Text>
      <InSight>
        <Heading style={styles.question}>{question?.text}</Heading>
        {!isLow && flagButton}
        <View role="radiogroup" aria-label={question?.text} style={styles.options}>
          {question?.options.map((option, optionIndex) => (
            <Option
              // biome-ignore lint/suspicious/noArrayIndexKey: an option is identified by its index
              key={optionIndex}
              letter={LETTERS[optionIndex] ?? ''}
              text={option}
              isChosen={attempt.answers[index] === optionIndex}
              onPress={() => setExamAnswer(index, optionIndex)}
            />
          ))}
        </View>
      </InSight>
      {isLow && flagButton}
    </>
  );
}

interface OptionProps {
  letter: string;
  text: string;
  isChosen: boolean;
  onPress: () => void;
}

/**
 * A screen reader gets the answer's text as the label, without the letter. The letter ignores the
 * phone's font size because its disc is fixed at 32, while the answer's text scales and wraps.
 */
function Option({ letter, text, isChosen, onPress }: OptionProps) {
  return (
    <Pressable
      role="radio"
      aria-checked={isChosen}
      aria-label={text}
      onPress={onPress}
      style={({ pressed }) => [styles.option, isChosen && styles.chosen, pressed && styles.pressed]}
    >
      <Disc size={32} background={isChosen ? c.green : c.chip}>
        <Text allowFontScaling={false} style={[styles.letter, isChosen && styles.chosenLetter]}>
          {letter}
        </Text>
      </Disc>
      <Text style={styles.text}>{text}</Text>
    </Pressable>
  );
}

/**
 * The rows have a minimum height and no fixed one, so a long answer or a large font makes them
 * grow while a short one stays easy to press.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.sm,
    marginBottom: space.xs,
  },
  place: { flexShrink: 1, fontSize: 13, fontWeight: '600', color: c.muted },
  exam: {
    marginBottom: space.xs,
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.5,
    color: c.muted,
  },
  question: { ...type.h2, marginBottom: 6, lineHeight: 25 },
  flag: {
    flexDirection: 'row',
    alignSelf: 'flex-start',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    paddingRight: space.md,
  },
  flagWords: { fontSize: 14, fontWeight: '600', color: c.muted },
  flagged: { color: c.goldDark },
  // Small gaps, so that a small phone shows more of the answers.
  options: { gap: space.xs },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 46,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderWidth: 1,
    borderColor: '#DDE2E9',
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  chosen: { borderColor: c.green, backgroundColor: c.greenSoft },
  pressed: { opacity: 0.8 },
  letter: { fontSize: 14, fontWeight: '800', color: c.textSoft },
  chosenLetter: { color: c.white },
  text: { flex: 1, fontSize: 15, lineHeight: 21, color: c.text },
});
