import { Button, EmptyState } from '../../member-frame/kit';
import { Page } from '../../member-frame/kit/older/Page';
import { rungOf } from '../../utils/crashLadder';
import { number } from '../../utils/json';
import type { ScreenProps } from '../../utils/routes';
import { CrashedView, CrashFlash } from './crash/Crashed';
import { DecidingView } from './crash/Deciding';
import { firstQuestion } from './crash/game';
import { QuestionView } from './crash/Question';
import { useRun } from './crash/useRun';

interface CrashPlayProps extends ScreenProps {
  /** Opened by the way back or from outside: the game went on without the member. */
  restored?: boolean;
}

/** One game of the crash quiz, from its first question to a bank or a crash. */
export default function CrashPlayScreen({ restored, ...props }: CrashPlayProps) {
  return restored ? <LeftGame onBack={props.onBack} /> : <Run {...props} />;
}

function Run(props: ScreenProps) {
  const { params, onNavigate, onForward = onNavigate, onBack, onBalanceChange } = props;
  const stake = number(params.stake, 0.5);
  const run = useRun({
    gameId: number(params.gameId),
    stake,
    first: firstQuestion(params.questions),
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
      <Page step={`${phase} ${place}`} centred={phase === 'crashed'}>
        {phase === 'question' && <QuestionView run={run} stake={stake} />}
        {phase === 'deciding' && <DecidingView run={run} stake={stake} />}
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

function LeftGame({ onBack }: Pick<ScreenProps, 'onBack'>) {
  return (
    <Page centred>
      <EmptyState
        emoji="🚀"
        title="You left this game"
        hint="If your last answer was right, what it was worth is banked for you within a minute. A question left open ends the game, and the stake is lost."
        action={<Button title="Back to Lobby" onPress={onBack} />}
      />
    </Page>
  );
}
