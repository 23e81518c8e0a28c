/*
 * Guides a member from finding a recipient, through composing and confirming a gift, to the final
 * page. The recipient and the typed values live in a draft, and the gift with its fee is worked
 * out from them and the current policy on each render. Both requests go through useCodedAction,
 * whose success callbacks move to the next step. A transfer may have been made although its reply
 * was lost, so sending also describes how to recognise it in the list of sent transfers.
 */
import { useState } from 'react';
import { currentIdempotencyKey } from '@/api/request';
import {
  type DiamondTransfer,
  diamondRepository,
  type MemberLookup,
  type SendResult,
} from '@/member-frame/data/diamonds';
import { Async, Screen } from '@/member-frame/kit';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { Notice } from '@/member-frame/kit/Notice';
import { UNDONE_SINCE } from '@/member-frame/kit/once';
import { useAsync } from '@/member-frame/kit/useAsync';
import { refreshDiamonds } from '@/services/balance';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { AvailableStrip } from './send/AvailableStrip';
import { Compose } from './send/Compose';
import { Confirm } from './send/Confirm';
import { Done } from './send/Done';
import { Find } from './send/Find';
import { EMPTY_GIFT_FORM, type Gift, type GiftForm, giftOf } from './send/gift';
import { useCodedAction } from './useCodedAction';

type SendProps = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

interface Draft {
  query: string;
  member: MemberLookup | undefined;
  typed: GiftForm;
}

const EMPTY_DRAFT: Draft = { query: '', member: undefined, typed: EMPTY_GIFT_FORM };

/** Sends diamonds to another member, in three steps. Nothing is sent before the last one. */
export default function V1SendDiamonds({ onNavigate: go, onBack }: SendProps) {
  const policy = useAsync(diamondRepository.transferPolicy, []);
  // changeDraft is given just the fields that change, so the query stays when a member is found.
  const [draft, changeDraft, forgetDraft] = useFormDraft('transfer', () => EMPTY_DRAFT);
  const { query, member, typed: form } = draft;
  // A draft that already has a member opens at the second step. The step itself isn't part of the
  // draft.
  const [step, setStep] = useState<'find' | 'compose' | 'confirm' | 'done'>(
    member ? 'compose' : 'find',
  );
  const [result, setResult] = useState<{ gift: Gift; reply: SentTransfer }>();

  const finding = useCodedAction(
    async (contact: string) => {
      const recipient = await diamondRepository.lookupMember(contact);
      // Turns an empty lookup into an error, so that it is handled as a refusal and doesn't reach
      // the success callback.
      if (!recipient) throw new Error('member_not_found');
      return { contact, recipient };
    },
    ({ contact, recipient }) => {
      // The member may have typed on while the lookup was running. A late reply for the old text
      // would otherwise select a recipient who doesn't belong to the text in the field. The
      // contact is returned along with the recipient for this comparison, and has to be trimmed
      // like the query.
      if (contact !== query.trim()) return;
      changeDraft({ member: recipient });
      setStep('compose');
    },
  );
  const sending = useCodedAction(
    sendGift,
    (reply, [gift]) => {
      void refreshDiamonds();
      // Keeps the gift next to the reply, so the final page doesn't depend on the draft.
      setResult({ gift, reply });
      setStep('done');
    },
    {
      draft: { args: [], forget: forgetDraft },
      once: {
        name: 'transfer',
        // These two parts end up in messages such as "Your transfer of 10 diamonds to Ann was
        // made." The number is the net amount, which the recipient gets.
        describe: ({ member: { name }, net }) => [
          `your transfer of ${pluralize(net, 'diamond')} to ${name}`,
          'made',
        ],
        newKey,
        list: () => diamondRepository.transfers('sent'),
        // Has three outcomes. A live match is returned as the reply, without a new balance. If the
        // matches were all cancelled or expired, it returns UNDONE_SINCE. Without a match it
        // returns undefined. With one cancelled and one pending transfer of 10 to Ann, the pending
        // one is chosen, whatever their order.
        match(transfers, gift) {
          const matches = transfers.filter((one) => isTransferOf(one, gift));
          const transfer = matches.find(isLive);
          return transfer ? { transfer } : matches[0] && UNDONE_SINCE;
        },
      },
    },
  );

  // Clears the errors and results of both actions as well as the draft, so nothing of the last
  // transfer shows up in the next. The policy is loaded again because it holds the sendable
  // balance, which the transfer has changed.
  function startAgain(): void {
    setStep('find');
    changeDraft(EMPTY_DRAFT);
    setResult(undefined);
    finding.clear();
    sending.clear();
    policy.refresh();
  }

  // The key makes React mount a new Screen at each step, so state inside it starts afresh. The
  // draft, the step and the actions are held outside it and survive.
  return (
    <Screen key={step} title="Send diamonds" onBack={onBack}>
      <Async load={policy}>
        {(rules) => {
          if (!rules.enabled) return <TurnedOff />;
          if (result && step === 'done') return <Done {...result} go={go} onAgain={startAgain} />;
          // Undefined until a recipient is chosen, in which case neither the compose nor the
          // confirm step is rendered.
          const gift = member && giftOf(member, form, rules);
          return (
            <>
              <AvailableStrip policy={rules} />
              {gift && step === 'compose' && (
                <Compose
                  gift={gift}
                  form={form}
                  policy={rules}
                  onType={(changes) => changeDraft({ typed: { ...form, ...changes } })}
                  onChangeMember={() => setStep('find')}
                  onReview={() => setStep('confirm')}
                />
              )}
              {gift && step === 'confirm' && (
                <Confirm
                  gift={gift}
                  balance={rules.sendableBalance}
                  busy={sending.busy}
                  isUnsure={sending.lostArgs !== undefined}
                  refusal={sending.refusal}
                  onSend={() => void sending.run(gift)}
                  onBack={() => {
                    // Removes an earlier refusal, so it isn't shown again when the member returns
                    // to the confirmation with other values.
                    sending.clear();
                    setStep('compose');
                  }}
                />
              )}
              {step === 'find' && (
                <Find
                  query={query}
                  onType={(newQuery) => {
                    // An error about the previous contact no longer applies once the text changes.
                    finding.clear();
                    changeDraft({ query: newQuery });
                  }}
                  finding={finding}
                  days={rules.defaultExpiryDays}
                  go={go}
                />
              )}
            </>
          );
        }}
      </Async>
    </Screen>
  );
}

function TurnedOff() {
  return (
    <Notice
      tone="orange"
      icon="pause-circle-outline"
      text="Sending diamonds is turned off right now. Diamonds already waiting to be claimed are not affected — they will still be claimed or returned as normal."
    />
  );
}

/** The new balance is missing if the transfer was found in the list. */
type SentTransfer = Pick<SendResult, 'transfer'> & Partial<SendResult>;

/**
 * Reads the key at the time of the call, so a retry of a lost request goes out with its first key.
 * An empty note is left undefined.
 */
const sendGift = ({ member, amount, note, days }: Gift): Promise<SentTransfer> =>
  diamondRepository.sendDiamonds({
    recipientId: member.userId,
    amount,
    idempotencyKey: currentIdempotencyKey(),
    note: note || undefined,
    expiryDays: days,
  });

/**
 * Compares the amount before the fee: for a gift of 20 with a fee of 2, it looks for 20 and not
 * 18.
 */
const isTransferOf = ({ counterpartyName, amount }: DiamondTransfer, gift: Gift): boolean =>
  counterpartyName === gift.member.name && amount === gift.amount;

/**
 * A transfer in one of these two states no longer stands, so it can't count as proof that the gift
 * was made.
 */
const isLive = ({ state }: DiamondTransfer): boolean =>
  state !== 'cancelled' && state !== 'expired';

/**
 * Joins the time in milliseconds with up to 8 random base-36 characters, so that keys made in the
 * same millisecond still differ. The slice starts at 2 to drop the "0." of the random number.
 */
const newKey = (): string => `dt_${Date.now()}_${Math.random().toString(36).slice(2, 10)}`;
