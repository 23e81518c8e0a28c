/*
 * Plays one crash game: it finds or creates the game, then shows the view that fits the phase
 * reported by useRun. Questions and decisions alternate until the member banks, which leads to the
 * result screen, or crashes, which is shown right here. The flags in Game turn the phase and any
 * lost replies into one of these views, and each new step remounts the page.
 */
import { useState } from 'react';
import { type CrashGame, crashGames, isStuck, newGame } from '@/member-frame/data/crashGames';
import { Button, EmptyState } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { rungFor } from '@/utils/crashLadder';
import { number, toSentId } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { CrashedView, CrashFlash } from './crash/Crashed';
import { DecidingView } from './crash/Deciding';
import { formatMoney } from './crash/look';
import { QuestionTop, QuestionView } from './crash/Question';
import { useRun } from './crash/useRun';

type Handlers = Pick<ScreenProps, 'onForward' | 'onBack' | 'onBalanceChange'>;
type Props = Handlers & Pick<ScreenProps, 'params' | 'isRestored'>;

/** One game of the crash quiz, from its first question until the member banks or crashes. */
export default function CrashPlayScreen({ params, isRestored, ...handlers }: Props) {
  // The initializer runs once, so a later change of params can't swap the game in mid-play. A
  // saved game wins over the params, which lets the member resume where they were. Only a first
  // visit without a saved game creates a new one.
  const [game] = useState(() => {
    const id = toSentId(params.gameId);
    const savedGame = crashGames.find(id);
    // A game that the member returns to is over if the phone no longer has it.
    if (savedGame || isRestored) return savedGame;
    return newGame(id, number(params.stake, 0.5), params.questions);
  });
  if (game) return <Game game={game} {...handlers} />;
  return (
    <MintPage centred>
      <GameOver onBack={handlers.onBack} />
    </MintPage>
  );
}

const GameOver = ({ onBack }: Pick<ScreenProps, 'onBack'>) => (
  <EmptyState
    emoji="🚀"
    title="This game is over"
    hint="If you banked it, your money is in Pool Winnings."
    action={<Button title="Back to Lobby" onPress={onBack} />}
  />
);

function Game({ game, onForward, onBack, onBalanceChange }: Handlers & { game: CrashGame }) {
  const run = useRun(game);
  const { phase, place: questionNumber, stake, worth, isReplyLost } = run;
  // A bank request was sent but its reply was lost, so the money may have been paid out. Such a
  // game must not be presented as crashed.
  const mayBeBanked = run.lost.includes('bank');
  const isCrashed = phase === 'crashed' && !mayBeBanked;
  const isDeciding = isReplyLost || phase === 'deciding';
  // With phase 'crashed' and a lost bank request, the member sees the neutral game-over text,
  // which points to Pool Winnings. A decision ends the same way once isStuck says so.
  const isEnded = phase === 'crashed' ? mayBeBanked : isDeciding && isStuck(run);
  // From the second question on, a question can be lost after the member pushed. Without this case
  // the page would try to show a question that it doesn't have.
  const isQuestionMissing = phase === 'question' && !run.question && questionNumber > 1;
  const hasQuestion = !isDeciding && (phase === 'question' || phase === 'answered');
  const isQuestionVisible = hasQuestion && !isQuestionMissing;
  // Used as the page's key. 'question' and 'answered' both give 'question 3', so answering keeps
  // the page mounted, while 'deciding 3' or 'question 4' starts a fresh one.
  const step = `${isReplyLost ? 'unheard' : hasQuestion ? 'question' : phase} ${questionNumber}`;
  // A crash stays on this screen, so the balance is refreshed here and not on the way out.
  useEffectWhen(isCrashed, onBalanceChange);
  useEffectWhen(phase === 'banked', () => {
    onBalanceChange();
    // The multiplier is looked up by the number of the last question, while the amount comes from
    // the run itself.
    const { multiplier } = rungFor(questionNumber);
    const result = { multiplier, amount: worth, questionsAnswered: questionNumber, stake };
    onForward('crash-result', { cashed: true, ...result });
  });
  return (
    <>
      <MintPage
        // Each step starts at the top, because a question's time runs as soon as it is shown.
        key={step}
        step={step}
        top={isQuestionVisible && <QuestionTop run={run} />}
        centred={isCrashed || isEnded || isQuestionMissing || phase === 'waiting'}
      >
        {isEnded && <GameOver onBack={onBack} />}
        {isDeciding && !isEnded && <DecidingView run={run} />}
        {isQuestionVisible && <QuestionView run={run} />}
        {isQuestionMissing && (
          <EmptyState
            emoji="📡"
            title="The next question didn’t arrive"
            hint={`You pushed, but the question was lost on the way. Without a right answer to it, you can’t bank your ${formatMoney(stake)}.`}
            action={<Button title="Back to Lobby" onPress={onBack} />}
          />
        )}
        {phase === 'waiting' && (
          <EmptyState
            emoji="⏰"
            title="Time’s up!"
            hint={`You haven’t answered the first question, so your ${formatMoney(stake)} isn’t lost yet. Start again with the same stake within a minute to see the question again. You won’t pay twice.`}
            action={<Button title="Play Again" onPress={() => onForward('crash', { stake })} />}
          />
        )}
        {isCrashed && (
          <CrashedView
            questionNumber={questionNumber}
            stake={stake}
            onPlayAgain={() => onForward('crash')}
            onBack={onBack}
          />
        )}
      </MintPage>
      {isCrashed && <CrashFlash />}
    </>
  );
}
