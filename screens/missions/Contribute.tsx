import { useState } from 'react';
import { contribute, type Mission, pollContribution } from '../../member-frame/data/missions';
import { Button } from '../../member-frame/kit';
import { usePayment } from '../../member-frame/kit/payment/usePayment';
import type { Outcome } from '../../member-frame/kit/payment/wait';
import { kes } from '../../utils/currency';
import { Unanswered } from '../../utils/failure';
import type { ScreenProps } from '../../utils/routes';
import { amountIn } from '../../utils/typed';
import { ContributeForm, SMALLEST } from './ContributeForm';
import { ContributionState } from './ContributionState';
import { MissionFrame } from './MissionFrame';
import { useMission } from './useMission';

type ContributeProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBack'>;

const GIVE_UP_MS = 120_000;
const STATEMENTS = 3;

/** Gives to a mission by M-Pesa, and waits for the money. */
export default function CommunityMissionContribute(props: ContributeProps) {
  const { params, onNavigate, onForward = onNavigate, onBack } = props;
  const load = useMission(params.missionId, params.id);
  const [typed, setTyped] = useState({ amount: '', phone: '' });
  const [message, setMessage] = useState('');
  const amount = amountIn(typed.amount);
  const phone = typed.phone.trim();

  const payment = usePayment({
    start: async (mission: Mission) => {
      const asked = await contribute(mission.id, { amount_kes: amount, phone });
      if (!asked.contributionId) throw new Unanswered();
      setMessage(asked.message);
      return asked.contributionId;
    },
    check: pollContribution,
    outcome: ({ state }) => outcomeOf(state),
    giveUp: ({ ms }) => ms > GIVE_UP_MS,
    first: 3_000,
    pause: 3_000,
  });
  const busy = payment.phase === 'starting';
  const isForm = payment.phase === 'ready' || busy;

  if (load.data && !isForm) {
    const { id } = load.data;
    return (
      <ContributionState
        payment={payment}
        message={message}
        onMission={() => onForward('community-mission', { id })}
      />
    );
  }
  return (
    <MissionFrame
      title="Contribute"
      load={load}
      onBack={onBack}
      footer={(mission) => (
        <Button
          title={amount >= SMALLEST ? `Send ${kes(amount)}` : 'Send'}
          accessibilityLabel={`Send ${kes(amount)} to this mission`}
          busy={busy}
          disabled={
            mission.statements.length !== STATEMENTS || amount < SMALLEST || phone.length < 9
          }
          onPress={() => void payment.start(mission)}
        />
      )}
    >
      {(mission) => (
        <ContributeForm
          mission={mission}
          told={mission.statements.length === STATEMENTS}
          typed={typed}
          onType={(some) => setTyped((now) => ({ ...now, ...some }))}
        />
      )}
    </MissionFrame>
  );
}

function outcomeOf(state: string): Outcome | undefined {
  if (state === 'pending') return undefined;
  return state === 'confirmed' ? 'paid' : 'failed';
}
