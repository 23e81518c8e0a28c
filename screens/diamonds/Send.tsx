import { useState } from 'react';
import { currentIdempotencyKey } from '../../api/request';
import {
  type DiamondTransfer,
  diamondRepository,
  type MemberLookup,
  type SendResult,
} from '../../member-frame/data/diamonds';
import { Async, Screen } from '../../member-frame/kit';
import { useFormDraft } from '../../member-frame/kit/forms/useFormDraft';
import { Notice } from '../../member-frame/kit/Notice';
import { UNDONE_SINCE } from '../../member-frame/kit/once';
import { useAsync } from '../../member-frame/kit/useAsync';
import { refreshDiamonds } from '../../services/balance';
import { pluralize } from '../../utils/pluralize';
import type { ScreenProps } from '../../utils/routes';
import { AvailableStrip } from './send/AvailableStrip';
import { Compose } from './send/Compose';
import { Confirm } from './send/Confirm';
import { Done } from './send/Done';
import { Find } from './send/Find';
import { type Gift, giftOf, NOTHING_TYPED, type Typed } from './send/gift';
import { useCoded } from './useCoded';

type SendProps = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

interface Entered {
  query: string;
  member: MemberLookup | undefined;
  typed: Typed;
}

const NOTHING_ENTERED: Entered = { query: '', member: undefined, typed: NOTHING_TYPED };

/** Sends diamonds to another member, in three steps. Nothing is sent before the last one. */
export default function V1SendDiamonds({ onNavigate: go, onBack }: SendProps) {
  const policy = useAsync(diamondRepository.transferPolicy, []);
  const [entered, enter, forget] = useFormDraft('transfer', () => NOTHING_ENTERED);
  const { query, member, typed } = entered;
  const [step, setStep] = useState<'find' | 'compose' | 'confirm' | 'done'>(
    member ? 'compose' : 'find',
  );
  const [result, setResult] = useState<{ gift: Gift; reply: SentTransfer }>();

  const finding = useCoded(
    async (search: string) => {
      const recipient = await diamondRepository.lookupMember(search);
      if (!recipient) throw new Error('member_not_found');
      return { search, recipient };
    },
    ({ search, recipient }) => {
      if (search !== query.trim()) return;
      enter({ member: recipient });
      setStep('compose');
    },
  );
  const sending = useCoded(
    sendGift,
    (reply, [gift]) => {
      void refreshDiamonds();
      setResult({ gift, reply });
      setStep('done');
    },
    {
      draft: { args: [], forget },
      once: {
        name: 'transfer',
        describe: ({ member: { name }, net }) => [
          `your transfer of ${pluralize(net, 'diamond')} to ${name}`,
          'made',
        ],
        newKey,
        list: () => diamondRepository.transfers('sent'),
        match(fresh, gift) {
          const same = fresh.filter((one) => isOf(one, gift));
          const transfer = same.find(isLive);
          return transfer ? { transfer } : same[0] && UNDONE_SINCE;
        },
      },
    },
  );

  function startAgain(): void {
    setStep('find');
    enter(NOTHING_ENTERED);
    setResult(undefined);
    finding.clear();
    sending.clear();
    policy.refresh();
  }

  return (
    <Screen key={step} title="Send diamonds" onBack={onBack}>
      <Async load={policy}>
        {(rules) => {
          if (!rules.enabled) return <TurnedOff />;
          if (result && step === 'done') return <Done {...result} go={go} onAgain={startAgain} />;
          const gift = member && giftOf(member, typed, rules);
          return (
            <>
              <AvailableStrip policy={rules} />
              {gift && step === 'compose' && (
                <Compose
                  gift={gift}
                  typed={typed}
                  policy={rules}
                  onType={(changes) => enter({ typed: { ...typed, ...changes } })}
                  onChange={() => setStep('find')}
                  onReview={() => setStep('confirm')}
                />
              )}
              {gift && step === 'confirm' && (
                <Confirm
                  gift={gift}
                  available={rules.sendableBalance}
                  busy={sending.busy}
                  waits={sending.waits !== undefined}
                  refusal={sending.refusal}
                  onSend={() => void sending.run(gift)}
                  onBack={() => {
                    sending.clear();
                    setStep('compose');
                  }}
                />
              )}
              {step === 'find' && (
                <Find
                  query={query}
                  onType={(typedQuery) => {
                    finding.clear();
                    enter({ query: typedQuery });
                  }}
                  search={finding}
                  days={rules.maxExpiryDays}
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

const sendGift = ({ member, amount, note, days }: Gift): Promise<SentTransfer> =>
  diamondRepository.sendDiamonds({
    recipientId: member.userId,
    amount,
    idempotencyKey: currentIdempotencyKey(),
    note: note || undefined,
    expiryDays: days,
  });

const isOf = ({ counterpartyName, amount }: DiamondTransfer, gift: Gift): boolean =>
  counterpartyName === gift.member.name && amount === gift.amount;

const isLive = ({ state }: DiamondTransfer): boolean =>
  state !== 'cancelled' && state !== 'expired';

const newKey = (): string => `dt_${Date.now()}_${Math.random().toString(36).slice(2, 10)}`;
