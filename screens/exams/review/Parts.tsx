/*
 * Renders the sections with which a member checks an exam attempt: clock and name, counts, blanks,
 * flags and the full grid. Each exported section reads the same `attempt` and keeps no state, so
 * they agree as long as the caller gives them the same object. Sections that lead to a question
 * report its index through `onPick` and leave the navigation to the caller. The sections for blank
 * and flagged questions disappear when they have nothing to show.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { ClockPill } from '@/screens/exams/sitting/ClockPill';
import { QuestionGrid } from '@/screens/exams/sitting/QuestionGrid';
import { Note, TextCard } from '@/screens/exams/TextCard';
import { type ExamAttempt, examCounts } from '@/services/examAttempt';
import { c, space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';

interface PartProps {
  attempt: ExamAttempt;
}

interface PickingProps extends PartProps {
  /**
   * Receives a zero-based index; the numbers that members read are one higher.
   */
  onPick: (questionIndex: number) => void;
}

export function Head({ attempt }: PartProps) {
  return (
    <View style={styles.head}>
      <ClockPill attempt={attempt} />
      <Text style={styles.exam}>{attempt.certificationName}</Text>
    </View>
  );
}

export function Counts({ attempt }: PartProps) {
  const { answered, unanswered, flagged } = examCounts(attempt);
  // Highlights a count only when something is left to look at; a zero is muted.
  const countColor = (count: number) => (count > 0 ? c.goldDark : c.muted);
  return (
    <TextCard>
      <View style={styles.counts}>
        <Count label="Answered" value={answered} color={c.greenDark} />
        <Count label="Unanswered" value={unanswered} color={countColor(unanswered)} />
        <Count label="Flagged" value={flagged} color={countColor(flagged)} />
      </View>
    </TextCard>
  );
}

/**
 * `accessible` joins the figure and its label into one element, so that a screen reader says
 * "Flagged: 3" instead of two loose texts.
 */
function Count({ label, value, color }: { label: string; value: number; color: string }) {
  return (
    <View accessible aria-label={`${label}: ${value}`} style={styles.count}>
      <Text style={[styles.figure, { color }]}>{value}</Text>
      <Text style={type.small}>{label}</Text>
    </View>
  );
}

export function BlankQuestions({ attempt, onPick }: PickingProps) {
  const { total, unanswered, firstUnanswered } = examCounts(attempt);
  // Has to come before the button, which relies on `firstUnanswered` pointing at a real question.
  if (unanswered <= 0) return null;
  return (
    <TextCard
      tone="warn"
      title={`${pluralize(unanswered, 'question')} left blank`}
      text={`A blank is marked wrong, not skipped. You need ${attempt.passingScore}% of all ${total} to pass.`}
    >
      <Button
        title={`Go to question ${firstUnanswered + 1}`}
        variant="secondary"
        onPress={() => onPick(firstUnanswered)}
        style={styles.button}
      />
    </TextCard>
  );
}

export function FlaggedQuestions({ attempt, onPick }: PickingProps) {
  const { questions, answers, flagged } = attempt;
  // Filters and pairs in one pass, so that each question keeps its index in the whole exam. With
  // flags at 2 and 7, the rows read "Question 3" and "Question 8" and pass 2 and 7 to `onPick`.
  // Filtering first and numbering afterwards would open the wrong questions.
  const flaggedQuestions = questions.flatMap((question, index) =>
    flagged[index] ? { question, index } : [],
  );
  if (flaggedQuestions.length === 0) return null;
  return (
    <TextCard title="Flagged for review">
      {flaggedQuestions.map(({ question, index }) => (
        <ListRow
          key={index}
          icon="bookmark"
          look={{ ink: c.orange, tile: c.orangeSoft }}
          title={`Question ${index + 1}${answers[index] === undefined ? ' · unanswered' : ''}`}
          text={shorten(question.text)}
          onPress={() => onPick(index)}
        />
      ))}
    </TextCard>
  );
}

export function AllQuestions({ attempt, onPick }: PickingProps) {
  return (
    <TextCard title={`All ${attempt.questions.length} questions`}>
      <View style={styles.grid}>
        <QuestionGrid attempt={attempt} onPick={onPick} />
      </View>
      <Note text="Filled cells are answered. An amber outline is one you flagged." />
    </TextCard>
  );
}

/**
 * The ellipsis comes on top of this length.
 */
const MAX_LENGTH = 64;

/**
 * Collapses line breaks and runs of spaces before measuring, so that they don't use up the limit.
 * A text of 64 characters stays whole; one of 65 is cut to 64 plus the ellipsis.
 */
function shorten(question: string): string {
  const line = question.replace(/\s+/g, ' ').trim();
  return line.length > MAX_LENGTH ? `${line.slice(0, MAX_LENGTH)}…` : line;
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md, marginBottom: space.md },
  exam: { flex: 1, fontSize: 14, fontWeight: '600', color: c.textSoft },
  counts: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  count: { flexGrow: 1, flexBasis: 70, minWidth: 'auto', alignItems: 'center' },
  figure: { fontSize: 24, fontWeight: '800' },
  button: { marginTop: space.sm },
  grid: { marginTop: space.xs },
});
