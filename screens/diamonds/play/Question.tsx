/*
 * Draws one quiz question: the progress through the quiz, the answers as a radio group, and notes
 * on the reward. It keeps no state. A tap sends the choice's id out through `onChoose`, and the
 * mark moves once the caller passes that id back as `chosenId`. Moving on to the next question is
 * up to the caller too.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { QuizQuestion } from '@/member-frame/data/quizzes';
import { Heading } from '@/member-frame/kit/Heading';
import { InSight } from '@/member-frame/kit/InSight';
import { Notice } from '@/member-frame/kit/Notice';
import { Icon } from '@/platform/Icon';
import { useNewHeading } from '@/platform/tapRule';
import { c, radius, space, type } from '@/theme/tokens';
import { twoDigits } from '@/utils/dates';

interface QuestionProps {
  question: QuizQuestion;
  /**
   * Undefined until the member has chosen; then no id matches and no answer is marked. It must be
   * an id from this question's `choices`, or nothing is marked either.
   */
  chosenId: string | undefined;
  /**
   * Called on each tap, also on the answer that is already selected, so the caller must accept the
   * same id twice.
   */
  onChoose: (choiceId: string) => void;
}

export function Question({ question, chosenId, onChoose }: QuestionProps) {
  // Counts from 1, unlike an array index: it is printed as it stands in "Question 1 of 6".
  const { index: questionNumber, text, choices } = question;
  // A hook, so it must run on every render, before the return and outside conditions. It gets the
  // same text that the heading below shows.
  useNewHeading(text);
  return (
    <>
      <QuizProgress question={question} />
      <InSight>
        <View style={styles.question}>
          <View style={styles.line}>
            <Text style={styles.number}>{`QUESTION ${twoDigits(questionNumber)}`}</Text>
            <Text style={styles.pill}>Choose one answer</Text>
          </View>
          <Heading style={styles.text}>{text}</Heading>
        </View>
        <Heading level={3} style={type.h3}>
          Select your answer
        </Heading>
        <View role="radiogroup" aria-label={text}>
          {choices.map(({ id, text: answer }, choiceIndex) => (
            <Choice
              key={id}
              letter={String.fromCharCode(65 + choiceIndex)}
              text={answer}
              selected={id === chosenId}
              onPress={() => onChoose(id)}
            />
          ))}
        </View>
      </InSight>
      <Notice
        tone="orange"
        icon="bulb-outline"
        title="Take your time"
        text="You can change your answer before continuing."
      />
      <View style={styles.facts}>
        <Fact title="Reward" text="1 Diamond" color={c.greenDark} />
        <Fact title="Answer locks" text="after Next" color={c.textSoft} />
      </View>
    </>
  );
}

/**
 * Tells the progress in three ways that must agree. For question 2 of 6, segments 0 and 1 are
 * below 2 and so are filled, and 2 / 6 rounds to "33% complete". The question on screen thus
 * counts as done, and the last one shows 100%. `total` must be above 0, because the percentage
 * divides by it. The segments are hidden from screen readers, as the texts say the same.
 */
function QuizProgress({ question: { index: questionNumber, total } }: { question: QuizQuestion }) {
  return (
    <View style={styles.steps}>
      <View style={styles.line}>
        <Text style={styles.count}>{`Question ${questionNumber} of ${total}`}</Text>
        <Icon name="diamond-outline" size={15} color={c.green} />
        <Text style={styles.reward}>1 Diamond if correct</Text>
      </View>
      <View aria-hidden style={styles.segments}>
        {Array.from({ length: total }, (_, segment) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: questions keep their order
          <View key={segment} style={[styles.segment, segment < questionNumber && styles.filled]} />
        ))}
      </View>
      <Text style={type.small}>{`${Math.round((questionNumber / total) * 100)}% complete`}</Text>
    </View>
  );
}

interface ChoiceProps {
  /**
   * Made from the position in the list: 65 is the code of "A", so the first choice gets "A" and
   * the fourth 65 + 3, "D". It is only for display; the choice is reported by its id.
   */
  letter: string;
  text: string;
  selected: boolean;
  onPress: () => void;
}

/**
 * The label joins letter and answer, as in "B. Nairobi", and `aria-checked` carries the selection,
 * so a screen reader doesn't depend on the colours, the tick or the "SELECTED" chip.
 */
function Choice({ letter, text, selected, onPress }: ChoiceProps) {
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      aria-label={`${letter}. ${text}`}
      onPress={onPress}
      style={({ pressed }) => [
        styles.choice,
        selected && styles.selected,
        pressed && styles.pressed,
      ]}
    >
      <Text allowFontScaling={false} style={[styles.letter, selected && styles.chosenLetter]}>
        {letter}
      </Text>
      <View style={styles.answer}>
        <Text style={styles.answerText}>{text}</Text>
        {selected && <Text style={styles.chip}>SELECTED</Text>}
      </View>
      <Icon
        name={selected ? 'checkmark-circle' : 'ellipse-outline'}
        size={24}
        color={selected ? c.green : c.muted}
      />
    </Pressable>
  );
}

/**
 * The colour is for the lower text alone; the title keeps the small style.
 */
function Fact({ title, text, color }: { title: string; text: string; color: string }) {
  return (
    <View style={styles.fact}>
      <Text style={type.small}>{title}</Text>
      <Text style={[styles.factText, { color }]}>{text}</Text>
    </View>
  );
}

/**
 * Some values belong together. `letter` is a circle because its radius, 17, is half of its size,
 * 34, and its line height equals its height to centre the letter; that text also ignores the font
 * scale, so it can't outgrow the circle. `pill` and `letter` are Text, and need `overflow:
 * 'hidden'` to clip their background to the round corners. `choice` has a minimum height, not a
 * fixed one, so long answers can wrap.
 */
const styles = StyleSheet.create({
  // Small gaps, so that a small phone shows all answers to a long question.
  steps: {
    gap: 5,
    marginBottom: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 5 },
  count: { flexGrow: 1, fontSize: 14, fontWeight: '700', color: c.text },
  reward: { fontSize: 13, fontWeight: '600', color: c.greenDark },
  segments: { flexDirection: 'row', gap: 4 },
  segment: { flex: 1, height: 6, borderRadius: 3, backgroundColor: c.border },
  filled: { backgroundColor: c.green },
  question: {
    gap: 1,
    marginBottom: 6,
    paddingHorizontal: space.md,
    paddingVertical: 5,
    borderRadius: radius.lg,
    backgroundColor: c.greenDark,
  },
  number: { flexGrow: 1, fontSize: 12, fontWeight: '700', letterSpacing: 1, color: c.white },
  text: { fontSize: 18, lineHeight: 22, fontWeight: '800', color: c.white },
  pill: {
    paddingHorizontal: 12,
    paddingVertical: 2,
    borderRadius: 14,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '700',
    color: c.greenDark,
    backgroundColor: c.white,
  },
  choice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 44,
    marginBottom: 3,
    paddingHorizontal: 12,
    paddingVertical: 3,
    borderWidth: 1.5,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  selected: { borderColor: c.green, backgroundColor: c.greenSoft },
  pressed: { opacity: 0.8 },
  letter: {
    width: 34,
    height: 34,
    borderRadius: 17,
    overflow: 'hidden',
    fontSize: 15,
    lineHeight: 34,
    fontWeight: '800',
    textAlign: 'center',
    color: c.textSoft,
    backgroundColor: c.chip,
  },
  chosenLetter: { color: c.white, backgroundColor: c.green },
  answer: { flex: 1, gap: 3 },
  answerText: { fontSize: 16, lineHeight: 21, color: c.text },
  chip: { fontSize: 11, fontWeight: '800', letterSpacing: 0.6, color: c.greenDark },
  facts: { flexDirection: 'row', gap: 10, marginBottom: space.md },
  fact: {
    flex: 1,
    gap: 2,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  factText: { fontSize: 15, fontWeight: '700' },
});
