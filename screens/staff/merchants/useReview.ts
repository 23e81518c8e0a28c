import { useState } from 'react';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import {
  type AdminMerchantRecord,
  adminApi,
  type MerchantApprovalResult,
  type ReviewChecks,
} from '@/screens/staff/calls';
import { ifUnchanged } from '@/screens/staff/kit/ifUnchanged';
import { bvAlert } from '@/services/alert';
import { toggleItem } from '@/utils/toggleItem';

const NO_CHECKS: ReviewChecks = { business: false, owner: false, registration: false, kra: false };

interface Callbacks {
  onApproved: (result: MerchantApprovalResult) => void;
  /** Called with the merchant as it is now, if it has changed since it was shown. */
  onNewer: (merchant: AdminMerchantRecord) => void;
  /** Called when the merchant must be loaded again. */
  onChange: () => void;
}

export type Review = ReturnType<typeof useReview>;

/** Holds the checks and the note of a review, and approves the merchant or requests changes. */
export function useReview(merchant: AdminMerchantRecord | undefined, callbacks: Callbacks) {
  const { onApproved, onNewer, onChange } = callbacks;
  const [newChecks, setNewChecks] = useState<ReviewChecks>();
  const [draft, setDraft] = useFormDraft<{ note?: string }>('note', () => ({}));
  const [reasons, setReasons] = useState<readonly string[]>();
  const checks = newChecks ?? merchant?.review.checks ?? NO_CHECKS;
  const note = draft.note ?? merchant?.review.note ?? '';
  const trimmedNote = note.trim() || undefined;

  const decide = <T>(id: number, send: () => Promise<T>): Promise<T> =>
    ifUnchanged(
      merchant,
      () => adminApi.merchant(id),
      send,
      (latest) => {
        setNewChecks(NO_CHECKS);
        onNewer(latest);
      },
    );

  async function approve({ id }: IdAndName): Promise<MerchantApprovalResult> {
    const result = await decide(id, () => adminApi.approveMerchant(id, trimmedNote, checks));
    // If the phone has sent the request twice automatically, this is the second reply, without the
    // details.
    if (!result.already || result.merchantToken) return result;
    return (await adminApi.approvalOf(id).catch(() => undefined)) ?? result;
  }

  const approving = useAction(approve, {
    alert: 'Not approved',
    once: {
      name: `approval of merchant ${merchant?.id}`,
      describe: ({ name }) => [name, 'approved'],
      check: ({ id }) => adminApi.approvalOf(id),
      extraText: ({ merchantToken: code }) =>
        code && `The access code for its owner is ${code}. It cannot be shown again.`,
      awayButton: 'Show the result',
    },
    onDone: onApproved,
  });
  const sending = useAction(
    ({ id }: IdAndName, selectedReasons: readonly string[]) =>
      decide(id, () => adminApi.requestChanges(id, [...selectedReasons], trimmedNote)),
    {
      alert: 'Not sent',
      once: {
        name: `changes of merchant ${merchant?.id}`,
        describe: ({ name }) => [`your request for changes to ${name}`, 'sent'],
        async check({ id }) {
          const latest = await adminApi.merchant(id);
          return latest.state === 'rejected' || latest.state === 'draft' ? latest : NOTHING_DONE;
        },
      },
      onDone: ({ name }) => {
        setReasons(undefined);
        // The new documents have to be checked too.
        setNewChecks(undefined);
        onChange();
        bvAlert('Changes requested', `${name} is back in draft with your reasons attached.`);
      },
    },
  );
  const busy = approving.busy || sending.busy;
  return {
    checks,
    toggleCheck: (name: keyof ReviewChecks) => setNewChecks({ ...checks, [name]: !checks[name] }),
    doneCount: Object.values(checks).filter(Boolean).length,
    note,
    setNote: (text: string) => setDraft({ note: text }),
    /**
     * The reasons in the order in which staff selected them. Undefined unless they are asking for
     * changes.
     */
    reasons,
    startRequest: () => setReasons((previous) => previous ?? []),
    cancelRequest: () => setReasons(undefined),
    toggleReason: (reason: string) => setReasons((previous = []) => toggleItem(previous, reason)),
    busy,
    isApproving: approving.busy,
    approve: () => void (merchant && !busy && approving.run(idAndName(merchant))),
    sendBack: () =>
      void (merchant && !busy && reasons?.length && sending.run(idAndName(merchant), reasons)),
  };
}

/** The only details of a merchant that may be stored on the phone until there is a reply. */
type IdAndName = Pick<AdminMerchantRecord, 'id' | 'name'>;

const idAndName = ({ id, name }: AdminMerchantRecord): IdAndName => ({ id, name });
