/*
 * A form for one question of a draft quiz, which holds no state of its own. The parent passes the
 * draft in, and each edit goes out through `onChange` as a new draft built from the one last
 * rendered. The parent must therefore pass every change back in, or the next edit would undo it.
 * The public and the friends' forms differ in look and wording, but edit the same fields.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { DraftQuestion } from '@/member-frame/data/friendQuizzes';
import { Card, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { Icon } from '@/platform/Icon';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { MAX_LENGTHS } from '@/utils/maxLengths';

interface QuestionCardProps {
  /** Counted from 1. */
  questionNumber: number;
  draft: DraftQuestion;
  /**
   * Gets a complete new draft each time, not just the changed field; the old draft is never
   * altered.
   */
  onChange: (draft: DraftQuestion) => void;
  /** Undefined if there is only one question. */
  onRemove?: () => void;
  /** The quiz isn't only for friends: the answers have letters, and the question several lines. */
  isPublic?: boolean;
}

/**
 * Matched to the options by index, so a fifth option would have no letter.
 */
const LETTERS = ['A', 'B', 'C', 'D'];

/** Whether the member would lose something if the question was removed. */
export const hasText = ({ question, options }: DraftQuestion): boolean =>
  [question, ...options].some((one) => one.trim() !== '');

/** A form for one question with its four answers. */
export function QuestionCard(props: QuestionCardProps) {
  const { questionNumber, draft, onChange, onRemove, isPublic } = props;
  const { question, options, correct_index } = draft;
  // Copies the list and replaces one place: index 2 of a, b, c, d with “x” gives a, b, x, d.
  // `correct_index` stays as it was, so the mark belongs to the place and not to the text.
  const changeOption = (changedIndex: number, newOption: string) =>
    onChange({
      ...draft,
      options: options.map((option, index) => (index === changedIndex ? newOption : option)),
    });
  // Used only if the draft has text. A question that is empty or holds only spaces is removed at
  // once, as nothing is lost.
  const askToRemove = () =>
    bvAlert(`Remove question ${questionNumber}?`, 'You can’t get it back.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Remove', style: 'destructive', onPress: onRemove },
    ]);
  return (
    <Card>
      <View style={styles.head}>
        <Heading style={styles.title}>{`${isPublic ? 'Q' : 'Question '}${questionNumber}`}</Heading>
        {onRemove && (
          <Pressable
            role="button"
            aria-label={`Remove question ${questionNumber}`}
            onPress={hasText(draft) ? askToRemove : onRemove}
            style={styles.sign}
          >
            <Icon name="close" size={20} color={isPublic ? colors.red : colors.text2} />
          </Pressable>
        )}
      </View>
      <Field
        label={`Question ${questionNumber}`}
        unlabelled
        placeholder={isPublic ? 'Question text...' : 'e.g. What is my favourite food?'}
        multiline={isPublic}
        value={question}
        onChangeText={(newQuestion) => onChange({ ...draft, question: newQuestion })}
        maxLength={MAX_LENGTHS.line}
        style={styles.question}
      />
      {options.map((option, index) => {
        // The draft holds a single index, so marking one option unmarks the previous one. An index
        // outside the list would leave all options unmarked.
        const isRight = index === correct_index;
        const letter = LETTERS[index];
        // The second option is “Option B” in a public quiz and “Option 2” otherwise. The name
        // serves as the placeholder and, with the question number, tells the fields of several
        // cards apart for screen readers.
        const name = `Option ${isPublic ? letter : index + 1}`;
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: the options stay at their places
          <View key={index} style={styles.option}>
            <Pressable
              role="radio"
              aria-checked={isRight}
              aria-label={`${name} of question ${questionNumber} is right`}
              onPress={() => onChange({ ...draft, correct_index: index })}
              style={styles.sign}
            >
              {isPublic ? (
                <Text allowFontScaling={false} style={[styles.letter, isRight && styles.right]}>
                  {isRight ? '✓' : letter}
                </Text>
              ) : (
                <Icon
                  name={isRight ? 'radio-button-on' : 'radio-button-off'}
                  size={24}
                  color={isRight ? colors.greenVal : colors.text3}
                />
              )}
            </Pressable>
            <Field
              label={`${name} of question ${questionNumber}`}
              unlabelled
              placeholder={name}
              value={option}
              onChangeText={(newOption) => changeOption(index, newOption)}
              maxLength={MAX_LENGTHS.line}
              style={styles.field}
            />
          </View>
        );
      })}
      {!isPublic && <Text style={styles.hint}>Tap the circle to mark the correct answer</Text>}
    </Card>
  );
}

/**
 * `sign` gives both the remove button and the option marks 44 by 44 to tap. A mark is only 24
 * wide, which leaves 10 empty on each side; the option's `marginLeft` of -10 takes that back, so
 * the marks line up with the texts above. The letter's line height of 22 plus two borders of 1
 * makes it 24 high, as high as it is wide. `right` must follow `letter` in the array to replace
 * its colours.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  title: { flex: 1, fontSize: 16, fontWeight: '800', color: colors.text1 },
  sign: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  question: { marginTop: 0 },
  option: { flexDirection: 'row', alignItems: 'center', gap: 2, marginTop: 8, marginLeft: -10 },
  letter: {
    width: 24,
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: colors.text3,
    borderRadius: 6,
    fontSize: 14,
    lineHeight: 22,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text2,
  },
  right: { borderColor: colors.btnBg, color: colors.btnInk, backgroundColor: colors.btnBg },
  field: { flex: 1, marginTop: 0 },
  hint: { marginTop: 10, fontSize: 13, color: colors.text2 },
});
