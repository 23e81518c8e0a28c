/*
 * Runs the two-step merchant form: it holds the values and the progress, saves to the server and
 * decides where staff go next. Submitting and saving a draft both go through `save`, which sends
 * the part that belongs to the current step. The first save of a new merchant yields an id, which
 * is kept with the step so that later saves update the same merchant. Submitting at step 1 leads
 * to step 2, and submitting there also sends the merchant for review. Merchants that are already
 * live just have their business details saved.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { leavePage } from '@/member-frame/kit/forms/useLeave';
import { useRebasedValues } from '@/member-frame/kit/forms/useRebasedValues';
import type { Once } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import {
  AdminError,
  type AdminMerchantRecord,
  type AdminOptions,
  adminApi,
  type MerchantSaveResult,
} from '@/screens/staff/calls';
import { useAdminRef } from '@/screens/staff/kit/useAdminRef';
import { bvAlert } from '@/services/alert';
import { messageOf } from '@/utils/failure';
import { lookUp } from '@/utils/lookUp';
import type { ScreenProps } from '@/utils/routes';
import {
  businessOf,
  checkBusiness,
  isOwnerComplete,
  type MerchantValues,
  ownerOf,
  valuesOf,
  withoutFiles,
  withoutPhoto,
} from './values';

/** The fields of the first step that the server can reject, by its error codes. */
const ERROR_FIELDS: Record<string, keyof MerchantValues> = {
  duplicate_phone: 'phone',
  duplicate_email: 'email',
  missing_location: 'pin',
};

type Navigation = Pick<ScreenProps, 'onNavigate' | 'onForward' | 'onBack'>;

export interface LoadedFormProps extends Navigation {
  options: AdminOptions;
  /** The merchant to edit. Undefined for a new one. */
  merchant: AdminMerchantRecord | undefined;
}

export function useMerchantForm({ merchant, onNavigate, onForward, onBack }: LoadedFormProps) {
  // A suspended merchant counts as live too, because it was approved before.
  const isLive = merchant?.state === 'approved' || merchant?.state === 'suspended';
  const [{ merchantId, step }, setProgress] = useFormDraft('reached', () => ({
    merchantId: merchant?.id,
    step: 1,
  }));
  const setStep = (newStep: number) => setProgress({ step: newStep });
  const [isConfirmed, setConfirmed] = useState(false);

  // Merges edits with a newer record: fields that staff left alone take the server's value, and
  // edited ones keep what staff typed.
  const rebase = useRebasedValues(merchant, valuesOf);

  /** Saves the step on the page. The first save creates the merchant. */
  async function save(values: MerchantValues): Promise<MerchantSaveResult> {
    // The owner may have changed other fields since they were loaded.
    const mergedValues = merchant ? rebase(await adminApi.merchant(merchant.id), values) : values;
    // Each step sends its own fields, so saving the business never sends the owner's details.
    if (step === 2) {
      const result = await adminApi.saveMerchant({ merchantId, ...ownerOf(mergedValues) });
      form.accept(values, withoutFiles(values));
      // The id already known wins over the one in the reply.
      return { ...result, merchantId: merchantId ?? result.merchantId };
    }
    // Without an id, the reference identifies the new merchant, so that a repeated first save
    // doesn't create a second one.
    const reference = merchantId ? { merchantId } : { adminRef };
    const result = await adminApi.saveMerchant({ ...reference, ...businessOf(mergedValues) });
    // Keeps the id as soon as it is known. Without it, the next save would go out as a new
    // merchant again.
    setProgress({ merchantId: result.merchantId });
    form.accept(values, withoutPhoto(values));
    return result;
  }

  /** Saving twice does no harm, because the first save names the merchant by `adminRef`. */
  const once = {
    name: `form of merchant ${merchantId ?? ''}`,
    isHarmless: true,
    // The owner's identity is never stored on the phone.
    stored: ({ name }: MerchantValues) => [{ ...valuesOf(undefined), name }],
  } satisfies Partial<Once<[MerchantValues], MerchantSaveResult>>;

  const form = useForm<MerchantValues, MerchantSaveResult>({
    name: 'the merchant',
    initial: valuesOf(merchant),
    whenSent: step === 1 && !isLive ? 'keep' : undefined,
    // Step 2 reports no problems here. The footer keeps its button disabled until `isReady`
    // instead.
    check: (values) => (step === 1 ? checkBusiness(values) : {}),
    async send(values) {
      const result = await save(values);
      // The order matters: the owner's details must be saved, and the id known, before the
      // merchant is sent for review.
      if (step === 2) await adminApi.submitMerchant(result.merchantId, true);
      return result;
    },
    alert: 'Not saved',
    onFailure: showAtField,
    once: {
      ...once,
      // Uses just the name, the one typed value that `stored` keeps.
      describe: ({ name }) => [name.trim(), step === 2 ? 'submitted for review' : 'saved'],
    },
    onDone: (result) => {
      if (isLive) alertChanged(result);
      else if (step === 1) setStep(2);
      else onForward('admin-merchant-created', { merchantId: result.merchantId });
    },
  });
  const adminRef = useAdminRef('merchant', form.isChanged);
  // If a merchant was submitted after the member had left the page, the form is empty and starts a
  // new one.
  const startNew = useEffectEvent(() => {
    // Typed values or a loaded merchant mean there is work to continue, so the progress stays.
    // Otherwise a leftover id would make the next save overwrite the merchant submitted before.
    if (!merchant && !form.isChanged) setProgress({ merchantId: undefined, step: 1 });
  });
  // Runs once, when the page opens. Later the form may be unchanged right after a save, and a
  // reset then would lose the id.
  useEffect(() => startNew(), []);
  const name = form.values.name.trim();
  const drafting = useAction(save, {
    alert: 'Not saved',
    onFailure: showAtField,
    once: { ...once, describe: (values) => [values.name.trim(), 'saved as a draft'] },
    onDone: () =>
      bvAlert('Draft saved', `${name} is saved as a draft.`, [
        { text: 'Keep editing' },
        {
          text: 'Back to merchants',
          // Leaves through `leavePage`, so that edits made during the save still lead to a
          // question about discarding them.
          onPress: () => leavePage(() => onNavigate('admin-merchants', { status: 'draft' }), true),
        },
      ]),
  });

  /** Shows the server's error at its field. Returns false if the error isn't about a field. */
  function showAtField(error: unknown): boolean {
    // Errors of other kinds, and codes that aren't in the table, have no field.
    const field = error instanceof AdminError ? lookUp(ERROR_FIELDS, error.code) : undefined;
    if (!field) return false;
    // The listed fields are all on the first step, so an error that arrives at step 2 has to bring
    // that step back.
    setStep(1);
    form.showProblems({ [field]: messageOf(error) });
    return true;
  }

  function alertChanged({ notice, isListed, listingProblem = '' }: MerchantSaveResult): void {
    // The server addresses the owner, but staff read this text: "add a photo of your shop" becomes
    // "add a photo of its shop".
    const problem = listingProblem.replace(/\byour\b/g, 'its');
    // False or empty if the merchant is listed or no problem was given. The `||` below keeps the
    // word "false" out of the message.
    const hiddenText = !isListed && problem && ` Not shown to members yet: ${problem}.`;
    bvAlert('Changes saved', notice ?? `${name} is updated.${hiddenText || ''}`, [
      { text: 'Done', onPress: onBack },
    ]);
  }

  return {
    form,
    step,
    isLive,
    openBusinessStep: () => setStep(1),
    isConfirmed,
    setConfirmed,
    isReady: isConfirmed && isOwnerComplete(form.values),
    busy: form.busy || drafting.busy,
    saveDraft: () => {
      // A draft of step 1 must pass the same check as "Continue". At step 2, a draft may be saved
      // with owner details still missing.
      if (step === 1 && form.showProblems(checkBusiness(form.values))) return;
      void drafting.run(form.values);
    },
  };
}

export type MerchantFormState = ReturnType<typeof useMerchantForm>;
