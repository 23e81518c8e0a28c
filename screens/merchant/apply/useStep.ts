/*
 * Runs one step of the application form, from the saved answers to the next page. `useForm` holds
 * the answers and sends them through `save`, or through `submit` on the last step; the result then
 * leads either to `showMissing` or to `openNextPage`. Save and exit is a second way out, which
 * uses the same `save` without advancing. Both ways first pass the check of the opening hours.
 * `storedAnswers` links the saves: it tells the next one what the server has already accepted.
 */
import { useState } from 'react';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { hasSameArgs } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import type { ScreenProps } from '@/utils/routes';
import { type Answers, answersOf, areHoursValid, lifetimeOf, payloadOf } from './answers';
import {
  applyApi,
  type Category,
  LAST_STEP,
  type MerchantApplication,
  type MissingField,
  type SaveResult,
} from './calls';
import { SUBMISSION } from './submission';

export interface StepFormProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  /**
   * Step 8 has rules of its own below: its hours are checked before sending, and `fulfil_delivery`
   * decides which step follows it.
   */
  step: number;
  /**
   * The reviewer asked for changes in this step, so the list of requests comes next, not another
   * step.
   */
  fromChanges: boolean;
  application: MerchantApplication;
  categories: readonly Category[];
}

/** Holds the answers of a step, saves them, and opens the next page. */
export function useStep(props: StepFormProps) {
  const { step, fromChanges, application, onNavigate, onBack } = props;
  const isLast = step === LAST_STEP;
  const [storedAnswers, setStoredAnswers] = useState<Answers>({});

  async function save(answers: Answers, advance: boolean): Promise<SaveResult> {
    const result = await applyApi.save(step, payloadOf(answers, storedAnswers), advance);
    // Remembers what the server has accepted, so that files aren't uploaded again.
    const isAccepted = ([name]: [string, unknown]) =>
      result.missing.every(({ field }) => field !== name);
    // Replaces the earlier record instead of adding to it, so an answer that is now refused drops
    // out. If `a` and `b` were sent and `b` is reported missing, just `a` is remembered.
    setStoredAnswers(Object.fromEntries(Object.entries(answers).filter(isAccepted)));
    return result;
  }

  // Gives the same shape as `save`, with nothing missing, so that `onDone` can treat both alike.
  const submit = async (answers: Answers): Promise<SaveResult> => ({
    application: await sendDeclaration(answers),
    missing: [],
  });

  const initial = answersOf(step, application.values);
  const lifetime = lifetimeOf(step);
  const form = useForm<Answers, SaveResult>({
    name: `step ${step} of your application`,
    initial,
    send: isLast ? submit : (answers) => save(answers, true),
    alert: isLast ? 'Not submitted' : 'Not saved',
    lifetime,
    once: isLast ? SUBMISSION : undefined,
    onDone: (result) =>
      result.missing.length > 0 ? showMissing(result.missing) : openNextPage(result.application),
  });
  const exiting = useAction((answers: Answers) => save(answers, false), {
    alert: 'Not saved',
    draft: { args: [form.values], forget: form.forget },
    // If the member changed something while the save was running, the page stays open, because
    // those changes weren't in what was sent.
    onDone(_, [sentAnswers]) {
      if (hasSameArgs(sentAnswers, form.values)) onNavigate('merchant-apply-intro');
    },
  });

  // The answers accepted on this page come last, so they win over those the application was loaded
  // with.
  const savedAnswers = { ...initial, ...storedAnswers };
  // Answers are compared by identity. An object such as the hours counts as unsaved once it has
  // been replaced, even if its contents are the same again.
  const hasUnsaved = Object.entries(form.values).some(
    ([name, answer]) => answer !== savedAnswers[name],
  );
  const leave = useLeave(lifetime === 'step' && hasUnsaved, onBack, { form: form.name });

  function showMissing(missing: MissingField[]): void {
    // The server has saved only the answers it accepted, so the form keeps the others.
    form.change({});
    // If a question has several errors, the first one is shown.
    const messages = [...missing].reverse().map(({ field, message }) => [field, message]);
    // `Object.fromEntries` keeps the last entry of a repeated name, which is why the list was
    // reversed. For "Required" and then "Too short" on one question, "Required" is set last and
    // stays.
    form.showProblems(Object.fromEntries(messages));
    // An error about a question that isn't on this page has no place to appear, so the first of
    // these is shown as an alert.
    const missingElsewhere = missing.find(({ field }) => !(field in form.values));
    if (missingElsewhere) bvAlert('Something is missing', missingElsewhere.message);
  }

  function openNextPage(savedApplication: MerchantApplication | undefined): void {
    if (isLast) {
      const just = savedApplication?.resubmittedAt ? 'updated' : 'submitted';
      onNavigate('merchant-application-status', { just });
    } else if (fromChanges) onNavigate('merchant-apply-changes');
    else {
      // Without delivery, step 8 leads to 10 instead of 9. This reads the application that the
      // save returned, since the one in the props is from before the save.
      const skipsDelivery = step === 8 && savedApplication?.values.fulfil_delivery !== true;
      onNavigate('merchant-apply', { step: step + (skipsDelivery ? 2 : 1) });
    }
  }

  const ifHoursAreValid = (run: () => unknown) => () => {
    if (step !== 8 || areHoursValid(form.values.hours)) run();
    else bvAlert('Check the hours', 'Use the 24-hour form, for example 08:00 and 19:00.');
  };
  return {
    form,
    busy: form.busy || exiting.busy,
    submit: ifHoursAreValid(form.submit),
    saveAndExit: ifHoursAreValid(() => exiting.run(form.values)),
    leave,
  };
}

async function sendDeclaration({ declaration }: Answers): Promise<MerchantApplication | undefined> {
  // The declaration must be saved before the application is submitted; if saving throws, `submit`
  // isn't reached. An unanswered declaration is sent as `false`.
  await applyApi.save(LAST_STEP, { declaration: Boolean(declaration) });
  return applyApi.submit();
}
