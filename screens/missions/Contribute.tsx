/*
 * Runs a contribution from the form to the end of its payment. The typed amount and phone are
 * checked on each render, and Send hands them with the mission to `usePayment`, whose phase
 * decides what the page shows. The form stays while a payment is being started or is unsure, and
 * later phases replace it with the payment's state. A mission that has ended shows a notice
 * instead of the form and has no Send button.
 */
import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import {
  contribute,
  type Gift,
  listOwnGifts,
  type Mission,
  pollContribution,
  usePendingGift,
} from '@/member-frame/data/missions';
import { arrivalText, PROMPT_HINT } from '@/member-frame/data/topups';
import { Button, EmptyState } from '@/member-frame/kit';
import { InSight } from '@/member-frame/kit/InSight';
import { Notice } from '@/member-frame/kit/Notice';
import { ALREADY_PAID, type Outcome } from '@/member-frame/kit/payment/paymentState';
import { usePayment } from '@/member-frame/kit/payment/usePayment';
import { kes } from '@/utils/currency';
import { firstFilled, number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import type { Id } from '@/utils/routes/params';
import { amountIn } from '@/utils/typed';
import { ContributeForm, MIN_AMOUNT } from './ContributeForm';
import { ContributionState } from './ContributionState';
import { MissionFrame } from './MissionFrame';
import { useMission } from './useMission';

type ContributeProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBack'>;

const GIVE_UP_MS = 120_000;
/**
 * Send stays disabled unless the mission has exactly this many statements, and the form is told
 * the same through `isReady`.
 */
const STATEMENT_COUNT = 3;
/**
 * Until the mission has loaded, its state is taken as '', which is not in this list, so the page
 * doesn't call it ended too early.
 */
const ENDED_STATES = ['closed', 'releasing', 'paid', 'failed'];

/** Contributes to a mission with M-Pesa, and waits for the payment. */
export default function CommunityMissionContribute(props: ContributeProps) {
  const { params, onNavigate, onForward, onBack } = props;
  const load = useMission(params.missionId, params.id);
  const [form, setForm] = useState({ amount: '', phone: '' });
  // The object is new on each render, but the refs in it stay the same, because both hooks run
  // every time in the same order.
  const inputs = { amount: useRef<TextInput>(null), phone: useRef<TextInput>(null) };
  const amount = amountIn(form.amount);
  const phone = form.phone.trim();
  // Holds one problem at a time, the amount before the phone, with the field it belongs to. It is
  // false when both pass: a phone of eight characters is refused, one of nine is accepted.
  const missing =
    amount < MIN_AMOUNT
      ? { text: `Enter ${kes(MIN_AMOUNT)} or more.`, field: inputs.amount }
      : phone.length < 9 && { text: 'Enter your M-Pesa number.', field: inputs.phone };

  const missionId = number(firstFilled(params.missionId, params.id));
  const pendingGift = usePendingGift(missionId);
  const payment = usePayment({
    pending: pendingGift,
    // The title isn't needed for the request. It is part of the argument because `describe` gets
    // the same one and names the mission in its message.
    start: ({ id }: NamedMission, shillings: number, fromPhone: string): Promise<Id> =>
      contribute(id, { amount_kes: shillings, phone: fromPhone }),
    once: {
      name: 'contribution',
      describe: ({ title }, shillings) => [
        `your M-Pesa prompt for ${kes(shillings)} to “${title}”`,
        'sent',
        'Enter your PIN on your phone.',
      ],
      list: ({ id }) => listOwnGifts(id),
      // Goes by the amount: after sending 500, a new entry of 500 gives `ALREADY_PAID`, while a
      // lone entry of 200 gives undefined.
      match: (newEntries: readonly Gift[], _, shillings) =>
        newEntries.some(({ amountKes }) => amountKes === shillings) ? ALREADY_PAID : undefined,
      mayMiss: true,
      extraText: arrivalText,
      retryHint: PROMPT_HINT,
      awayButton: {
        title: 'Follow the payment',
        // A gift found as already paid leaves nothing to follow, so the button leads to the
        // mission. Otherwise it leads back to this page for that mission.
        openPage: (result, { id }) =>
          result === ALREADY_PAID
            ? onNavigate('community-mission', { id })
            : onNavigate('community-mission-contribute', { missionId: id }),
      },
    },
    // Keeps a payment for another mission from being taken for this page's own.
    isForPage: ({ id }) => id === missionId,
    check: pollContribution,
    outcomeOf: ({ state }) => outcomeOf(state),
    // The comparison is strict, so a wait of exactly two minutes still goes on.
    giveUp: ({ ms }) => ms > GIVE_UP_MS,
    pause: 3_000,
  });
  const busy = payment.phase === 'starting';
  const isUnsure = payment.phase === 'unsure';
  // An unsure payment keeps the form, so that the notice can stand above what was typed and the
  // member can send again.
  const showsForm = payment.phase === 'ready' || busy || isUnsure;

  // The button back needs the mission's id, so until the mission has loaded, the frame below is
  // shown even if a payment is under way.
  if (load.data && !showsForm) {
    const { id } = load.data;
    return (
      <ContributionState
        payment={payment}
        message={pendingGift.payment?.message ?? ''}
        onMission={() => onForward('community-mission', { id })}
      />
    );
  }
  const isOver = ENDED_STATES.includes(load.data?.state ?? '');
  return (
    <MissionFrame
      title="Contribute"
      load={load}
      onBack={onBack}
      missing={!busy && !isOver && missing}
      footer={(mission) =>
        !isOver && (
          <Button
            title={amount >= MIN_AMOUNT ? `Send ${kes(amount)}` : 'Send'}
            accessibilityLabel={`Send ${kes(amount)} to this mission`}
            busy={busy}
            disabled={mission.statements.length !== STATEMENT_COUNT || Boolean(missing)}
            onPress={() =>
              void payment.start({ id: mission.id, title: mission.title }, amount, phone)
            }
          />
        )
      }
    >
      {(mission) => (
        <>
          {isUnsure && (
            <InSight>
              <Notice tone="orange" title="Not confirmed yet" text={payment.problem} />
            </InSight>
          )}
          {isOver ? (
            <EmptyState
              icon="heart-outline"
              title="This mission no longer takes contributions."
              action={
                <Button
                  title="Back to the mission"
                  onPress={() => onForward('community-mission', { id: mission.id })}
                />
              }
            />
          ) : (
            <ContributeForm
              mission={mission}
              isReady={mission.statements.length === STATEMENT_COUNT}
              inputs={inputs}
              form={form}
              onChange={(changes) => setForm((previous) => ({ ...previous, ...changes }))}
            />
          )}
        </>
      )}
    </MissionFrame>
  );
}

type NamedMission = Pick<Mission, 'id' | 'title'>;

/**
 * Undefined means that there is no outcome yet, and only 'pending' gives it. A state that is
 * neither 'pending' nor 'confirmed' counts as failed, so a new waiting state on the server would
 * have to be added here.
 */
function outcomeOf(state: string): Outcome | undefined {
  if (state === 'pending') return undefined;
  return state === 'confirmed' ? 'paid' : 'failed';
}
