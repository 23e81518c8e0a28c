import { useState } from 'react';
import { useTyped } from '../../../member-frame/kit/forms/useTyped';
import { useIsOpen } from '../../../member-frame/kit/historyStep';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import { mayBeDone } from '../../../utils/failure';
import { sameContent } from '../../../utils/same';
import { toggled } from '../../../utils/toggled';
import {
  type AdminMerchantRecord,
  adminApi,
  type MerchantApprovalResult,
  type ReviewChecks,
} from '../calls';

const NONE: ReviewChecks = { business: false, owner: false, registration: false, kra: false };

const CHANGED = 'This merchant has changed since you opened it. Check it again.';

interface Outcomes {
  onApproved: (result: MerchantApprovalResult) => void;
  /** The merchant isn't what was on show. */
  onNewer: (merchant: AdminMerchantRecord) => void;
  /** Time to read the merchant again. */
  onChange: () => void;
}

export type Review = ReturnType<typeof useReview>;

/** What a member of staff found out about a merchant that waits, and how they decide. */
export function useReview(merchant: AdminMerchantRecord | undefined, outcomes: Outcomes) {
  const { onApproved, onNewer, onChange } = outcomes;
  const [ticks, setTicks] = useState<ReviewChecks>();
  const [typed, setTyped] = useTyped<{ note?: string }>(() => ({}));
  const [reasons, setReasons] = useState<readonly string[]>();
  const checks = ticks ?? merchant?.review.checks ?? NONE;
  const note = typed.note ?? merchant?.review.note ?? '';
  const sent = note.trim() || undefined;
  const [unanswered, setUnanswered] = useState(false);
  const isOpen = useIsOpen();

  async function approve(seen: AdminMerchantRecord): Promise<MerchantApprovalResult> {
    const now = await adminApi.merchant(seen.id);
    if (!sameContent(now, seen)) {
      setTicks(NONE);
      onNewer(now);
      throw new Error(CHANGED);
    }
    return approveSeen(seen);
  }

  async function approveSeen({ id }: AdminMerchantRecord): Promise<MerchantApprovalResult> {
    const approval = adminApi.approveMerchant(id, sent, checks);
    const result = await approval.catch((error: unknown) => {
      setUnanswered(mayBeDone(error));
      throw error;
    });
    // The code is told this once, also to who has gone on to another page.
    if (!isOpen()) tellCode(result, () => onApproved(result));
    return result;
  }

  const approving = useAction(approve, {
    alert: 'Not approved',
    // Asked again, the server tells the access code again.
    find: approveSeen,
    done: onApproved,
  });
  const sending = useAction((id: number, why: string[]) => adminApi.requestChanges(id, why, sent), {
    alert: 'Not sent',
    done: ({ name }) => {
      setReasons(undefined);
      onChange();
      bvAlert('Changes requested', `${name} is back in draft with your reasons attached.`);
    },
  });
  const busy = approving.busy || sending.busy;
  return {
    checks,
    tick: (name: keyof ReviewChecks) => setTicks({ ...checks, [name]: !checks[name] }),
    done: Object.values(checks).filter(Boolean).length,
    note,
    write: (written: string) => setTyped({ note: written }),
    /** Those that were ticked, in that order; none while nobody asks for changes. */
    reasons,
    ask: () => setReasons((now) => now ?? []),
    cancel: () => setReasons(undefined),
    choose: (reason: string) => setReasons((now = []) => toggled(now, reason)),
    busy,
    approving: approving.busy,
    /** The merchant may be approved, but its access code has not come: asking again brings it. */
    unanswered,
    approve: () => void (merchant && !busy && approving.run(merchant)),
    sendBack: () =>
      void (merchant && !busy && reasons?.length && sending.run(merchant.id, [...reasons])),
  };
}

function tellCode({ merchant, merchantToken }: MerchantApprovalResult, onOpen: () => void): void {
  if (!merchantToken) return;
  const text = `The access code for its owner is ${merchantToken}. It cannot be shown again.`;
  bvAlert(`${merchant.name} is approved`, text, [{ text: 'Show the result', onPress: onOpen }]);
}
