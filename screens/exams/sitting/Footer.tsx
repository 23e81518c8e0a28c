/*
 * Draws the bar that moves a member through the questions of an attempt, along with a sheet that
 * holds the whole grid. Moves go out through `setExamPosition`, and the current index is read back
 * from `attempt`, so the bar shows a move once its parent passes the updated attempt. Only the
 * open state of the sheet is kept here. Going to the review is left to `onReview`.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button, Sheet } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { type ExamAttempt, examCounts, setExamPosition } from '@/services/examAttempt';
import { c, radius, space } from '@/theme/tokens';
import { questionIndexOf } from './Question';
import { QuestionGrid } from './QuestionGrid';

interface FooterProps {
  attempt: ExamAttempt;
  /**
   * Called from the main button on the last question and from the sheet, so the review can be
   * reached from any question.
   */
  onReview: () => void;
}

/** The buttons to the previous and next question, and to a sheet with all of them. */
export function Footer({ attempt, onReview }: FooterProps) {
  // Position is deliberately absent from this state: a second copy could drift from the one in
  // `attempt`.
  const [isSheetOpen, setSheetOpen] = useState(false);
  const { total, answered, unanswered, flagged } = examCounts(attempt);
  const index = questionIndexOf(attempt);
  // The index is zero-based: with 20 questions, 19 is the last. There the main button calls
  // `onReview` instead of moving to 20, just as the back button is disabled at 0 so that it can't
  // move to -1.
  const isLast = index === total - 1;
  // Carries its own separator, so that it can be appended to the label, the button's text and the
  // sheet's hint, and leaves no stray dot when nothing is flagged.
  const flaggedText = flagged > 0 ? ` · ${flagged} flagged` : '';
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label="Previous question"
        aria-disabled={index === 0}
        disabled={index === 0}
        onPress={() => setExamPosition(index - 1)}
        style={[styles.box, styles.previous, index === 0 && styles.off]}
      >
        <Icon name="chevron-back" size={22} color={c.text} />
      </Pressable>
      <Pressable
        role="button"
        aria-label={`Jump to a question, ${answered} of ${total} answered${flaggedText}`}
        onPress={() => setSheetOpen(true)}
        style={[styles.box, styles.jump]}
      >
        <Icon name="grid-outline" size={17} color={c.textSoft} />
        <Text style={styles.count}>{`${answered}/${total}${flaggedText}`}</Text>
      </Pressable>
      <Button
        title={isLast ? 'Review answers' : 'Next'}
        onPress={isLast ? onReview : () => setExamPosition(index + 1)}
        style={styles.next}
      />
      <Sheet
        open={isSheetOpen}
        onClose={() => setSheetOpen(false)}
        title="Jump to a question"
        hint={`${answered} answered · ${unanswered} unanswered${flaggedText}`}
        withCross
      >
        <ScrollView style={styles.questions}>
          <QuestionGrid
            attempt={attempt}
            currentIndex={index}
            onPick={(questionIndex) => {
              // Moves and closes in the same tap; otherwise the sheet would stay open over the
              // question just chosen.
              setExamPosition(questionIndex);
              setSheetOpen(false);
            }}
          />
        </ScrollView>
        <Button
          title="Review answers"
          onPress={() => {
            // Closes the sheet before handing over. If the footer stays mounted behind the review,
            // its state survives, and the sheet would still be open when the member returns.
            setSheetOpen(false);
            onReview();
          }}
          style={styles.review}
        />
      </Sheet>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  box: {
    minHeight: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.sm,
  },
  previous: { width: 46 },
  off: { opacity: 0.4 },
  jump: { flexDirection: 'row', flexShrink: 1, gap: 6, paddingHorizontal: 10 },
  count: { flexShrink: 1, fontSize: 13, fontWeight: '600', color: c.textSoft },
  next: { flexGrow: 1, flexShrink: 1 },
  questions: { flexGrow: 0, flexShrink: 1 },
  review: { marginTop: space.md },
});
