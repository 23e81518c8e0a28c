/*
 * Collects a task's title and description, and lets the user continue once both reach their
 * minimum lengths. The text lives in the form that is passed in, so this step keeps no state of
 * its own.
 */
import { StyleSheet } from 'react-native';
import { Button } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { isDescribed, MIN_LENGTHS, type TaskForm } from './form';
import { StepHeading } from './StepHeading';

/**
 * Shared with the pay and summary steps, so a change here affects them too.
 */
export interface StepProps {
  form: TaskForm;
  onNext: () => void;
}

export function Describe({ form, onNext }: StepProps) {
  const { title, description } = form.values;
  // The counters show the raw length, whereas isDescribed ignores spaces at both ends: "abcd "
  // counts as 5 characters on screen but as 4 for the minimum of 5.
  return (
    <>
      <StepHeading
        title="What needs to be done?"
        text="A clear title and detailed description attract better applicants."
      />
      <Field
        label="Task title"
        placeholder="e.g. Label 500 product images for e-commerce"
        maxLength={MAX_LENGTHS.title}
        count={`${title.length}/${MAX_LENGTHS.title}`}
        {...form.text('title')}
      />
      <Field
        label="Description"
        placeholder="What the worker needs to do, deliverables, any tools required, expected turnaround..."
        multiline
        numberOfLines={6}
        maxLength={MAX_LENGTHS.task}
        count={`${description.length}/${MAX_LENGTHS.task} (min ${MIN_LENGTHS.description})`}
        {...form.text('description')}
      />
      <Button
        title="Continue"
        disabled={!isDescribed(form.values)}
        onPress={onNext}
        style={styles.button}
      />
    </>
  );
}

const styles = StyleSheet.create({ button: { marginTop: 20 } });
