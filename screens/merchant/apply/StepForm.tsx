/*
 * Draws one step of the merchant application as a page. The useStep hook holds the answers and
 * does the saving; its field, values and change go to the step's questions, while submit,
 * saveAndExit and leave go to the footer and the back button.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { space, type } from '@/theme/tokens';
import { LAST_STEP } from './calls';
import { StepPage } from './StepPage';
import { STEP_FORMS } from './steps';
import { type StepFormProps, useStep } from './useStep';

export function StepForm(props: StepFormProps) {
  const { step, application, categories, onNavigate } = props;
  const { form, busy, submit, saveAndExit, leave } = useStep(props);
  // STEP_FORMS counts from 0 and steps from 1, so step 11 takes entry 10. Without an entry, the
  // page has no questions but still renders.
  const Body = STEP_FORMS[step - 1];
  // With LAST_STEP at 11, step 10 says "Continue to review" and step 11 "Submit application".
  const buttonTitle =
    step === LAST_STEP
      ? 'Submit application'
      : step === LAST_STEP - 1
        ? 'Continue to review'
        : 'Continue';
  return (
    <StepPage
      step={step}
      onBack={leave}
      scrollRef={form.scrollRef}
      footer={
        <View style={styles.footer}>
          <Button title={busy ? 'Saving…' : buttonTitle} busy={busy} onPress={submit} />
          <TextLink title="Save and exit" disabled={busy} onPress={saveAndExit} />
        </View>
      }
    >
      {Body && (
        <Body
          field={form.field}
          answers={form.values}
          change={form.change}
          application={application}
          categories={categories}
          onNavigate={onNavigate}
        />
      )}
      <Text style={styles.saved}>Your progress is saved when you continue or exit.</Text>
    </StepPage>
  );
}

const styles = StyleSheet.create({
  footer: { gap: space.xs, paddingTop: space.md },
  saved: { ...type.small, marginTop: space.lg, textAlign: 'center' },
});
