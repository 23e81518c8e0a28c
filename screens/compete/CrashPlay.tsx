import { useEffect, useState } from 'react';
import { Button, EmptyState } from '../../member-frame/kit';
import { Page } from '../../member-frame/kit/older/Page';
import { unanswered } from '../../services/unanswered';
import { rungOf } from '../../utils/crashLadder';
import { number } from '../../utils/json';
import type { Forward, ScreenProps } from '../../utils/routes';
import { useStore } from '../../utils/store';
import { CrashedView, CrashFlash } from './crash/Crashed';
import { DecidingView } from './crash/Deciding';
import { firstQuestion, stakeAs } from './crash/game';
import { money } from './crash/look';
import { QuestionView } from './crash/Question';
import { useRun } from './crash/useRun';

type Props = Omit<ScreenProps, 'onNavigate'>;

interface CrashPlayProps extends Props {
  /** Opened by the way back or from outside: the game went on without the member. */
  restored?: boolean;
}

/** One game of the crash quiz, from its first question to a bank or a crash. */
export default function CrashPlayScreen({ restored, ...props }: CrashPlayProps) {
  return restored ? <LeftGame {...props} /> : <Run {...props} />;
}

function Run({ params, onForward, onBack, onBalanceChange }: Props) {
  const stake = number(params.stake, 0.5);
  const run = useRun({
    gameId: number(params.gameId),
    stake,
    first: firstQuestion(params.questions),
    askedAt: number(params.askedAt) || undefined,
    opensUntil: number(params.opensUntil),
    onCrash: onBalanceChange,
    onBanked: (amount, answered) => {
      onBalanceChange();
      const { multiplier } = rungOf(answered);
      const result = { cashed: true, multiplier, amount, questionsAnswered: answered, stake };
      onForward('crash-result', result);
    },
  });
  const { phase, place } = run;
  return (
    <>
      <Page step={`${phase} ${place}`} centred={phase === 'crashed' || phase === 'waiting'}>
        {phase === 'question' && <QuestionView run={run} stake={stake} />}
        {phase === 'deciding' && <DecidingView run={run} stake={stake} />}
        {phase === 'waiting' && (
          <WaitingGame title="Time’s up!" stake={stake} onForward={onForward} />
        )}
        {phase === 'crashed' && (
          <CrashedView
            place={place}
            stake={stake}
            onAgain={() => onForward('crash')}
            onBack={onBack}
          />
        )}
      </Page>
      {phase === 'crashed' && <CrashFlash />}
    </>
  );
}

function LeftGame({ params, onForward, onBack }: Props) {
  const stake = number(params.stake);
  const waits = useStore(unanswered.store, (all) => Boolean(all[stakeAs(stake)]));
  const [isOpen] = useState(() => Date.now() < number(params.opensUntil));
  useEffect(() => void unanswered.read(), []);
  return (
    <Page centred>
      {waits && isOpen ? (
        <WaitingGame title="You left this game" stake={stake} onForward={onForward} />
      ) : (
        <EmptyState
          emoji="🚀"
          title="You left this game"
          hint="If your last answer was right, what it was worth is banked for you within ten minutes. A question left open ends the game, and the stake is lost."
          action={<Button title="Back to Lobby" onPress={onBack} />}
        />
      )}
    </Page>
  );
}

interface WaitingGameProps {
  title: string;
  stake: number;
  onForward: Forward;
}

/** Its first question has no answer yet, so that the server still lets the member play for the stake. */
function WaitingGame({ title, stake, onForward }: WaitingGameProps) {
  return (
    <EmptyState
      emoji="⏰"
      title={title}
      hint={`You haven’t answered the first question, so your ${money(stake)} isn’t lost yet. Start again at the same stake within a minute to see it once more: nothing is taken a second time.`}
      action={<Button title="Play Again" onPress={() => onForward('crash', { stake })} />}
    />
  );
}
