import { useState } from 'react';
import {
  diamondRepository,
  type MemberLookup,
  type SendResult,
} from '../../member-frame/data/diamonds';
import { Async, Screen } from '../../member-frame/kit';
import { Notice } from '../../member-frame/kit/Notice';
import { useAsync } from '../../member-frame/kit/useAsync';
import type { ScreenProps } from '../../utils/routes';
import { AvailableStrip } from './send/AvailableStrip';
import { Compose } from './send/Compose';
import { Confirm } from './send/Confirm';
import { Done } from './send/Done';
import { Find } from './send/Find';
import { type Gift, giftOf, NOTHING_TYPED } from './send/gift';
import { useCoded } from './useCoded';

type SendProps = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** Diamonds for another member: find, choose, confirm. Only the last step moves any. */
export default function V1SendDiamonds({ onNavigate: go, onBack }: SendProps) {
  const policy = useAsync(diamondRepository.transferPolicy, []);
  const [step, setStep] = useState<'find' | 'compose' | 'confirm' | 'done'>('find');
  const [query, setQuery] = useState('');
  const [member, setMember] = useState<MemberLookup>();
  const [typed, setTyped] = useState(NOTHING_TYPED);
  const [sent, setSent] = useState<SendResult>();
  // One key for all attempts: when only the answer was lost, the next one brings it.
  const [idempotencyKey, setKey] = useState(newKey);
  const [tries, setTries] = useState(0);

  const finding = useCoded(
    async (asked: string) => {
      const found = await diamondRepository.lookupMember(asked);
      if (!found) throw new Error('member_not_found');
      return { asked, found };
    },
    ({ asked, found }) => {
      if (asked !== query.trim()) return;
      setMember(found);
      setStep('compose');
    },
  );
  const sending = useCoded(
    ({ member: { userId }, amount, note, days }: Gift) =>
      diamondRepository.sendDiamonds({
        recipientId: userId,
        amount,
        idempotencyKey,
        note: note || undefined,
        expiryDays: days,
      }),
    (reply) => {
      setSent(reply);
      setStep('done');
    },
  );

  function startAgain(): void {
    setStep('find');
    setQuery('');
    setMember(undefined);
    setTyped(NOTHING_TYPED);
    setSent(undefined);
    setKey(newKey());
    setTries(0);
    finding.clear();
    sending.clear();
    policy.refresh();
  }

  return (
    <Screen key={step} title="Send diamonds" onBack={onBack}>
      <Async state={policy}>
        {(rules) => {
          if (!rules.enabled) return <TurnedOff />;
          const gift = member && giftOf(member, typed, rules);
          if (gift && sent && step === 'done') {
            return (
              <Done gift={gift} sent={sent} retried={tries > 1} go={go} onAgain={startAgain} />
            );
          }
          return (
            <>
              <AvailableStrip policy={rules} />
              {gift && step === 'compose' && (
                <Compose
                  gift={gift}
                  typed={typed}
                  policy={rules}
                  onType={(some) => setTyped({ ...typed, ...some })}
                  onChange={() => setStep('find')}
                  onReview={() => setStep('confirm')}
                />
              )}
              {gift && step === 'confirm' && (
                <Confirm
                  gift={gift}
                  available={rules.sendableBalance}
                  busy={sending.busy}
                  problem={sending.problem}
                  onSend={() => {
                    setTries(tries + 1);
                    void sending.run(gift);
                  }}
                  onBack={() => {
                    sending.clear();
                    setStep('compose');
                  }}
                />
              )}
              {step === 'find' && (
                <Find
                  query={query}
                  onType={(now) => {
                    finding.clear();
                    setQuery(now);
                  }}
                  search={finding}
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

const newKey = (): string => `dt_${Date.now()}_${Math.random().toString(36).slice(2, 10)}`;
