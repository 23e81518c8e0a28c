/*
 * Leads an employer through four steps to post a task: describe it, set the pay, read the summary
 * and confirm. The screen itself keeps just the step number. The answers are in the form from
 * usePosting, which is called outside the keyed page, so they survive when a change of step builds
 * the page anew.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { isRecord, list, record, text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { Confirm } from './post/Confirm';
import { Describe } from './post/Describe';
import { POST_TASK_CATEGORIES } from './post/form';
import { Pay } from './post/Pay';
import { StepDots } from './post/StepDots';
import { Summary } from './post/Summary';
import { usePosting } from './post/usePosting';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * Used only for display. The steps are written out one by one below, so another step needs a
 * change in both places.
 */
const STEPS = 4;

/** Posts a paid task. The server then holds its budget. */
export default function PostTaskScreen({ onNavigate, onBack }: Props) {
  const [step, setStep] = useState(1);
  const { form, isPosted } = usePosting(onNavigate);
  // The default applies as long as data is undefined, which includes a reply without categories.
  const { data: categories = POST_TASK_CATEGORIES } = useAsync(loadCategories, []);
  const next = () => setStep(step + 1);
  return (
    <MintPage
      // Each step starts at the top.
      key={step}
      title="Post a Task"
      step={step}
      onBack={step === 1 ? onBack : () => setStep(step - 1)}
      right={<Text style={styles.step}>{`Step ${step}/${STEPS}`}</Text>}
    >
      <StepDots step={step} total={STEPS} />
      {step === 1 && <Describe form={form} onNext={next} />}
      {step === 2 && <Pay form={form} categories={categories} onNext={next} />}
      {step === 3 && <Summary form={form} onNext={next} />}
      {step === 4 && (
        <Confirm
          form={form}
          isPosted={isPosted}
          onEdit={() => setStep(1)}
          onShowPostings={() => onNavigate('my-postings')}
        />
      )}
    </MintPage>
  );
}

/**
 * Takes plain names as well as records: ['Design'] and [{ name: 'Design' }] both give ['Design'].
 * An empty list isn't falsy, so it is returned as it is and doesn't bring back the default.
 */
async function loadCategories(): Promise<string[] | undefined> {
  const { categories } = record(await api.read('/api/tasks/categories'));
  if (!categories) return undefined;
  return list(categories).map((one) => text(isRecord(one) ? one.name : one));
}

const styles = StyleSheet.create({
  step: { fontSize: 14, fontWeight: '700', color: colors.text2 },
});
