import { useState } from 'react';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import {
  type AdminMerchantRecord,
  adminApi,
  type MerchantApprovalResult,
  type ReviewChecks,
} from '../calls';
import { orRead } from '../kit/orRead';

const NONE: ReviewChecks = { business: false, owner: false, registration: false, kra: false };

interface Outcomes {
  onApproved: (result: MerchantApprovalResult) => void;
  /** Time to read the merchant again. */
  onChange: () => void;
}

export type Review = ReturnType<typeof useReview>;

/** What a member of staff found out about a merchant that waits, and how they decide. */
export function useReview(merchant: AdminMerchantRecord | undefined, outcomes: Outcomes) {
  const { onApproved, onChange } = outcomes;
  const [ticks, setTicks] = useState<ReviewChecks>();
  const [typed, setTyped] = useState<string>();
  const [reasons, setReasons] = useState<readonly string[]>();
  const checks = ticks ?? merchant?.review.checks ?? NONE;
  const note = typed ?? merchant?.review.note ?? '';
  const sent = note.trim() || undefined;

  const approving = useAction(
    (id: number) => orRead(adminApi.approveMerchant(id, sent, checks), onChange),
    { alert: 'Not approved', unsure: 'No answer yet', done: onApproved },
  );
  const sending = useAction(
    (id: number, why: string[]) => orRead(adminApi.requestChanges(id, why, sent), onChange),
    {
      alert: 'Not sent',
      unsure: 'No answer yet',
      done: ({ name }) => {
        setReasons(undefined);
        onChange();
        bvAlert('Changes requested', `${name} is back in draft with your reasons attached.`);
      },
    },
  );
  const busy = approving.busy || sending.busy;
  return {
    checks,
    tick: (name: keyof ReviewChecks) => setTicks({ ...checks, [name]: !checks[name] }),
    done: Object.values(checks).filter(Boolean).length,
    note,
    write: setTyped,
    /** Those that were ticked, in that order; none while nobody asks for changes. */
    reasons,
    ask: () => setReasons((now) => now ?? []),
    cancel: () => setReasons(undefined),
    choose: (reason: string) =>
      setReasons((now = []) =>
        now.includes(reason) ? now.filter((other) => other !== reason) : [...now, reason],
      ),
    busy,
    approving: approving.busy,
    approve: () => void (merchant && !busy && approving.run(merchant.id)),
    sendBack: () =>
      void (merchant && !busy && reasons?.length && sending.run(merchant.id, [...reasons])),
  };
}
