/*
 * Renders three text cards from one `ExamInfo`: the terms, the pass rates and the warnings. They
 * keep no state and don't depend on each other, so a page can place them in any order. Missing or
 * zero figures are handled by changing or dropping words, but `Preparation` drops its whole card
 * when it has no rate to quote.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type ExamInfo, feeText } from '@/member-frame/data/agents';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Note, TextCard } from '@/screens/exams/TextCard';
import { c, space } from '@/theme/tokens';
import { kes } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';

/**
 * Zero stands for "no figure" here: without a question count the row says just "Multiple choice",
 * and a limit of 0 minutes reads "None".
 */
export function Terms({ exam }: { exam: ExamInfo }) {
  const { questionCount, durationMinutes: minutes } = exam;
  return (
    <TextCard title="The terms">
      <ValueRow
        label="Questions"
        value={questionCount > 0 ? `${questionCount}, multiple choice` : 'Multiple choice'}
      />
      <ValueRow label="Time limit" value={minutes > 0 ? `${minutes} minutes` : 'None'} />
      <ValueRow label="Pass mark" value={`${exam.passingScore}%`} />
      <ValueRow
        label={exam.isRetake ? 'Retake fee' : 'Fee for this sitting'}
        value={feeText(exam)}
      />
      <Note text="Fees are paid from your cash balance. Diamonds cannot pay a fee." />
    </TextCard>
  );
}

/** Compares two pass rates: of members who finished the course first, and of everyone. */
export function Preparation({ exam }: { exam: ExamInfo }) {
  const { totalAttemptsPrepared: sittingCount, totalAttempts } = exam;
  // Without prepared sittings there is no rate to compare, so the card goes, including the figure
  // for everyone, even if `totalAttempts` is above zero.
  if (sittingCount <= 0) return null;
  const preparedText = `Members who finished the course first pass ${Math.round(exam.passRatePrepared)}% of the time (${pluralize(sittingCount, 'sitting')}).`;
  // Starts with a space because it is appended directly to `preparedText`.
  const everyoneText =
    totalAttempts > 0 ? ` Across everyone it is ${Math.round(exam.passRate)}%.` : '';
  return (
    <TextCard text={preparedText + everyoneText}>
      <Note text="You can sit this exam at any time — the course is not required." />
    </TextCard>
  );
}

/**
 * Builds the list of warnings first and then draws each as a bullet. The text of a line is also
 * its React key, so no two lines may be the same.
 */
export function Warnings({ exam }: { exam: ExamInfo }) {
  const { durationMinutes, cooldownDays, retakeUsd, retakeLocal } = exam;
  // Both prices are needed, as the text quotes them together. The test is against `undefined`, so
  // a price of 0 still counts as known.
  const isCostKnown = retakeUsd !== undefined && retakeLocal !== undefined;
  const costText = isCostKnown ? `, which costs $${retakeUsd} (${kes(retakeLocal)})` : '';
  // Applies to timed exams only; the spread below leaves both lines out when `durationMinutes` is
  // 0.
  const clockLines = [
    `The clock runs for ${durationMinutes} minutes from the moment you start, and it keeps running if you close the app.`,
    'If the time runs out, the attempt is marked failed with a score of zero. It is not submitted for you, and the fee is not returned.',
  ];
  const lines = [
    ...(durationMinutes > 0 ? clockLines : []),
    'Your answers are held on this device until you submit. Leaving and coming back keeps the attempt, but not the answers you had chosen.',
    `After any attempt there is a ${cooldownDays}-day wait before the next one${costText}.`,
  ];
  return (
    <TextCard tone="warn" title="Before you start">
      {lines.map((line) => (
        <View key={line} style={styles.line}>
          <Text aria-hidden style={styles.text}>
            •
          </Text>
          <Text style={[styles.text, styles.words]}>{line}</Text>
        </View>
      ))}
    </TextCard>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: space.sm, marginTop: space.xs },
  text: { fontSize: 14, lineHeight: 21, color: c.textSoft },
  words: { flex: 1 },
});
