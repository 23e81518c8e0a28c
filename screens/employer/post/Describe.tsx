import { StyleSheet } from 'react-native';
import { Button } from '../../../member-frame/kit';
import { Field } from '../../../member-frame/kit/forms/Field';
import { MAX_LENGTHS } from '../../../utils/maxLengths';
import { isDescribed, MIN_LENGTHS, type TaskForm } from './form';
import { StepHeading } from './StepHeading';

export interface StepProps {
  form: TaskForm;
  onChange: (changes: Partial<TaskForm>) => void;
  onNext: () => void;
}

export function Describe({ form, onChange, onNext }: StepProps) {
  const { title, description } = form;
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
        value={title}
        onChangeText={(typed) => onChange({ title: typed })}
      />
      <Field
        label="Description"
        placeholder="What the worker needs to do, deliverables, any tools required, expected turnaround..."
        multiline
        numberOfLines={6}
        maxLength={MAX_LENGTHS.task}
        count={`${description.length}/${MAX_LENGTHS.task} (min ${MIN_LENGTHS.description})`}
        value={description}
        onChangeText={(typed) => onChange({ description: typed })}
      />
      <Button
        title="Continue"
        disabled={!isDescribed(form)}
        onPress={onNext}
        style={styles.button}
      />
    </>
  );
}

const styles = StyleSheet.create({ button: { marginTop: 20 } });
