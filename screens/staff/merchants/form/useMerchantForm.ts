import { useState } from 'react';
import { type Problems, useForm } from '../../../../member-frame/kit/forms/useForm';
import { useOnto } from '../../../../member-frame/kit/forms/useOnto';
import { useTyped } from '../../../../member-frame/kit/forms/useTyped';
import { useAction } from '../../../../member-frame/kit/useAction';
import { bvAlert } from '../../../../services/alert';
import type { ScreenProps } from '../../../../utils/routes';
import {
  AdminError,
  type AdminMerchantRecord,
  type AdminOptions,
  adminApi,
  type MerchantSaveResult,
} from '../../calls';
import { useAdminRef } from '../../kit/useAdminRef';
import {
  businessOf,
  checkBusiness,
  isOwnerKnown,
  type MerchantValues,
  ownerOf,
  valuesOf,
  withoutFiles,
  withoutPhoto,
} from './values';

/** Fields of the first step in which the server can find fault. */
const FIELDS: Record<string, keyof MerchantValues> = {
  duplicate_phone: 'phone',
  duplicate_email: 'email',
  missing_location: 'pin',
};

type Outcome = { wrong: Problems<MerchantValues> } | { saved?: MerchantSaveResult };

type Ways = Pick<ScreenProps, 'onNavigate' | 'onForward' | 'onBack'>;

export interface FillingProps extends Ways {
  options: AdminOptions;
  /** The one that is edited. */
  merchant: AdminMerchantRecord | undefined;
}

export function useMerchantForm({ merchant, onNavigate, onForward, onBack }: FillingProps) {
  const isLive = merchant?.state === 'approved' || merchant?.state === 'suspended';
  const adminRef = useAdminRef('merchant');
  const [{ merchantId, step }, setReached] = useTyped(
    () => ({ merchantId: merchant?.id, step: 1 }),
    true,
    'reached',
  );
  const setStep = (to: number) => setReached({ step: to });
  const [confirmed, confirm] = useState(false);

  const onto = useOnto(merchant, valuesOf);

  /** Sends the page on show; a merchant is there as soon as its first one is. */
  async function save(values: MerchantValues): Promise<MerchantSaveResult> {
    // Its owner may have changed the rest meanwhile.
    const whole = merchant ? onto(await adminApi.merchant(merchant.id), values) : values;
    if (step === 2) {
      const saved = await adminApi.saveMerchant({ merchantId, ...ownerOf(whole) });
      form.keep(values, withoutFiles(values));
      return saved;
    }
    const which = merchantId ? { merchantId } : { adminRef };
    const saved = await adminApi.saveMerchant({ ...which, ...businessOf(whole) });
    setReached({ merchantId: saved.merchantId });
    form.keep(values, withoutPhoto(values));
    return saved;
  }

  const form = useForm<MerchantValues, Outcome>({
    initial: valuesOf(merchant),
    isKept: true,
    check: (values) => (step === 1 ? checkBusiness(values) : {}),
    send: (values) =>
      orWrong(async () => {
        const saved = await save(values);
        if (step === 2) await adminApi.submitMerchant(saved.merchantId, true);
        return saved;
      }),
    alert: 'Not saved',
    done: (outcome) => {
      if (told(outcome) || !outcome.saved) return;
      if (isLive) tellChanged(outcome.saved);
      else if (step === 1) setStep(2);
      else onForward('admin-merchant-created', { merchantId: outcome.saved.merchantId });
    },
  });
  const name = form.values.name.trim();
  const drafting = useAction(() => orWrong(() => save(form.values)), {
    alert: 'Not saved',
    done: (outcome) => {
      if (told(outcome)) return;
      bvAlert('Draft saved', `${name} is saved as a draft.`, [
        { text: 'Keep editing' },
        {
          text: 'Back to merchants',
          onPress: () => onNavigate('admin-merchants', { status: 'draft' }),
        },
      ]);
    },
  });

  /** Shows what the server finds wrong with a field; answers whether it did. */
  function told(outcome: Outcome): outcome is { wrong: Problems<MerchantValues> } {
    if (!('wrong' in outcome)) return false;
    setStep(1);
    form.show(outcome.wrong);
    return true;
  }

  function tellChanged({ notice, isListed, listingProblem = '' }: MerchantSaveResult): void {
    const problem = listingProblem.replace(/\byour\b/g, 'its');
    const hidden = !isListed && problem && ` Not shown to members yet: ${problem}.`;
    bvAlert('Changes saved', notice ?? `${name} is updated.${hidden || ''}`, [
      { text: 'Done', onPress: onBack },
    ]);
  }

  return {
    form,
    step,
    isLive,
    toBusiness: () => setStep(1),
    confirmed,
    confirm,
    isReady: confirmed && isOwnerKnown(form.values),
    busy: form.busy || drafting.busy,
    saveDraft: () => {
      if (step === 1 && form.show(checkBusiness(form.values))) return;
      void drafting.run();
    },
  };
}

export type MerchantFilling = ReturnType<typeof useMerchantForm>;

async function orWrong(save: () => Promise<MerchantSaveResult>): Promise<Outcome> {
  try {
    return { saved: await save() };
  } catch (error) {
    const field = error instanceof AdminError ? FIELDS[error.code] : undefined;
    if (!field) throw error;
    return { wrong: { [field]: (error as AdminError).message } };
  }
}
