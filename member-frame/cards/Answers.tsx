import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Id } from '@/api/methods/route';
import { Icon } from '@/platform/Icon';
import { isBlindTap, useMove, useNewHeading } from '@/platform/tapRule';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';

type Mark = 'chosen' | 'right' | 'wrong';

interface AnswersProps<Answer extends Id> {
  question: { id: Id; text: string; answers: readonly { id: Answer; text: string }[] };
  /** The answer that was tapped. */
  chosenId: Answer | undefined;
  /** The right answer, when it is known. */
  rightId: Answer | undefined;
  /** The chosen answer is wrong, even if the right one isn't known. */
  isWrong?: boolean;
  isLocked: boolean;
  /** Fades the answers without a mark when the question is locked. */
  isDimmed?: boolean;
  /** The chosen answer is green until it is known to be wrong. */
  isGreenUntilWrong?: boolean;
  onAnswer: (answerId: Answer) => void;
}

const LABELS: Record<Mark, string> = {
  chosen: 'your answer',
  right: 'the right answer',
  wrong: 'your answer, wrong',
};

/** Shows the answers of a question with letters. Their colours show the result. */
export function Answers<Answer extends Id>(props: AnswersProps<Answer>) {
  const { question, chosenId, rightId, isWrong, isLocked, isDimmed, isGreenUntilWrong, onAnswer } =
    props;
  useNewHeading(question.text);
  useMove(question.id);
  const markOf = (id: Answer): Mark | undefined => {
    if (id === rightId) return 'right';
    if (id !== chosenId) return undefined;
    return isWrong || rightId !== undefined ? 'wrong' : 'chosen';
  };
  return (
    // With the key, each question gets new buttons, so a late tap can't answer the next question.
    <View key={question.id} role="radiogroup" aria-label={question.text} style={styles.answers}>
      {question.answers.map(({ id, text }, index) => {
        // Empty answers are skipped, but the others keep their letters.
        if (!text) return null;
        const mark = markOf(id);
        const letter = String.fromCharCode(65 + index);
        return (
          <Pressable
            key={id}
            role="radio"
            aria-checked={id === chosenId}
            aria-label={[`${letter}. ${text}`, mark && LABELS[mark]].filter(Boolean).join(', ')}
            disabled={isLocked}
            onPress={() => !isBlindTap() && onAnswer(id)}
            style={({ pressed }) => [
              styles.answer,
              mark && styles[isGreenUntilWrong && mark === 'chosen' ? 'right' : mark],
              pressed && styles.pressed,
              isLocked && isDimmed && !mark && styles.dimmed,
            ]}
          >
            <Text style={styles.letter}>{letter}</Text>
            <Text style={styles.text}>{text}</Text>
            {mark === 'right' && <Icon name="checkmark-circle" size={22} color={colors.greenVal} />}
            {mark === 'wrong' && <Icon name="close-circle" size={22} color={colors.red} />}
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  answers: { gap: 8 },
  answer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 50,
    paddingHorizontal: space.md,
    paddingVertical: 8,
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  chosen: { borderColor: colors.gold, backgroundColor: colors.goldBg },
  right: { borderColor: colors.green, backgroundColor: colors.greenBg },
  wrong: { borderColor: colors.red, backgroundColor: colors.redBg },
  pressed: { opacity: 0.8 },
  dimmed: { opacity: 0.5 },
  letter: { fontSize: 15, fontWeight: '800', color: colors.greenVal },
  text: { flex: 1, minWidth: 0, fontSize: 16, lineHeight: 22, color: colors.text1 },
});
