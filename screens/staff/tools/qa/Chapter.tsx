/*
 * Shows one chapter of a test suite as a header that opens and closes over its step cards. It
 * holds no state: the results, the filter and the open flag come from the parent, and edits and
 * saves go back to it with the step they belong to. Each status is read through `resultOf`, so a
 * step without a result counts as pending, both in the figures and for the filter.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { BeginningInSight } from '@/member-frame/kit/BeginningInSight';
import { colors, mintType } from '@/theme/colors';
import { records, text, type Wire } from '@/utils/json';
import { type Filter, keyOf, type QaStepResult, type Results, resultOf } from './results';
import { StepCard } from './StepCard';

interface ChapterProps {
  chapter: Wire;
  results: Results;
  filter: Filter;
  isOpen: boolean;
  onPress: () => void;
  isSaving: (step: Wire) => boolean;
  onChange: (step: Wire, changes: Partial<QaStepResult>) => void;
  /**
   * Gets only the step, not its result, so the parent has to look up what is recorded at that
   * moment.
   */
  onSave: (step: Wire) => void;
}

/** A journey. It counts all steps, even those that the filter hides. */
export function Chapter(props: ChapterProps) {
  const { chapter, results, filter, isOpen, onPress, isSaving, onChange, onSave } = props;
  const steps = records(chapter.steps);
  // Counts the steps whose status is one of those given, so naming all three marks gives the
  // number of steps that are done.
  const countOf = (...statuses: string[]) =>
    steps.filter((step) => statuses.includes(resultOf(results, step).status)).length;
  const visibleSteps = steps.filter(
    (step) => filter === 'all' || resultOf(results, step).status === filter,
  );
  // Under a filter, a chapter without a matching step disappears together with its header. Under
  // "all", even a chapter without steps keeps its header and shows 0/0.
  if (filter !== 'all' && visibleSteps.length === 0) return null;
  const passCount = countOf('pass');
  const failCount = countOf('fail');
  // With 5 steps, of which 2 passed, 1 failed and 1 was skipped, the closed header reads "2✓ 1✗
  // 4/5 ▼". Skipped steps show only in the sum.
  return (
    <View style={styles.chapter}>
      <BeginningInSight isOpen={isOpen} />
      <Pressable role="button" aria-expanded={isOpen} onPress={onPress} style={styles.head}>
        <Text style={styles.name}>{text(chapter.name)}</Text>
        <Text style={styles.counts}>
          {passCount > 0 && <Text style={styles.passed}>{`${passCount}✓ `}</Text>}
          {failCount > 0 && <Text style={styles.failed}>{`${failCount}✗ `}</Text>}
          {`${countOf('pass', 'fail', 'skip')}/${steps.length} ${isOpen ? '▲' : '▼'}`}
        </Text>
      </Pressable>
      {isOpen &&
        visibleSteps.map((step) => (
          <StepCard
            key={keyOf(step)}
            step={step}
            result={resultOf(results, step)}
            isSaving={isSaving(step)}
            onChange={(changes) => onChange(step, changes)}
            onSave={() => onSave(step)}
          />
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  chapter: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 52,
    paddingVertical: 8,
  },
  name: { ...mintType.name, flex: 1 },
  counts: { fontSize: 14, color: colors.text2 },
  passed: { color: colors.greenVal },
  failed: { color: colors.red },
});
