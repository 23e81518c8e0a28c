import { useState } from 'react';
import type { RoundQuestion } from '../../../member-frame/data/rounds';
import { useAction } from '../../../member-frame/kit/useAction';
import { rungOf } from '../../../utils/crashLadder';
import { answerCrash, cashOutCrash, notePlayed, pushCrash } from './game';
import { worthAt } from './look';

interface Game {
  gameId: number;
  /** In US dollars. */
  stake: number;
  first: RoundQuestion | undefined;
  /** When the first question was asked for. */
  askedAt: number | undefined;
  /** Until then the same stake opens the game again, as long as nothing is answered. */
  opensUntil: number;
  onCrash: () => void;
  /** The server has paid so much for the questions answered. */
  onBanked: (amount: number, answered: number) => void;
}

type Phase = 'question' | 'deciding' | 'waiting' | 'crashed';

/** The server's clock runs while a question is on its way, and so much of that is forgiven. */
const LINE_MS = 3_000;

function endOf(place: number, askedAt = Date.now()): number {
  return Math.min(Date.now(), askedAt + LINE_MS) + rungOf(place).seconds * 1000;
}

/** One crash game: the phone shows it and counts down, the server judges, times and pays. */
export function useRun(game: Game) {
  const { gameId, stake, first, onCrash, onBanked } = game;
  const [phase, setPhase] = useState<Phase>('question');
  /** Of the question that is up, was answered last or ended the game, from 1. */
  const [place, setPlace] = useState(1);
  const [question, setQuestion] = useState(first);
  const [chosen, setChosen] = useState<number>();
  const [worth, setWorth] = useState(0);
  const [endsAt, setEndsAt] = useState(() => (first ? endOf(1, game.askedAt) : undefined));

  function crash(): void {
    notePlayed(stake);
    setPhase('crashed');
    onCrash();
  }

  function timeUp(): void {
    if (place === 1 && Date.now() < game.opensUntil) setPhase('waiting');
    else crash();
  }

  const answering = useAction(
    async (answerId: number) => {
      try {
        return await answerCrash(gameId, answerId);
      } catch (error) {
        setChosen(undefined);
        throw error;
      }
    },
    {
      alert: 'Error',
      failure: 'Failed to submit answer',
      done: ({ correct, worth: paid, next }) => {
        if (!correct) {
          crash();
          return;
        }
        if (next) setQuestion(next);
        setWorth(paid || worthAt(place, stake));
        setPhase('deciding');
      },
    },
  );

  const pushing = useAction(() => pushCrash(gameId, rungOf(place + 1).seconds), {
    alert: 'Error',
    failure: 'Failed to continue',
    done: ({ question: next, askedAt }) => {
      if (next) setQuestion(next);
      setChosen(undefined);
      setPlace(place + 1);
      setEndsAt(next || question ? endOf(place + 1, askedAt) : undefined);
      setPhase('question');
    },
  });

  const banking = useAction(cashOutCrash, {
    alert: { refused: 'Not cashed out', failed: 'Error' },
    failure: 'Failed to cash out',
    once: { name: `crash game ${gameId}`, told: () => ['your crash quiz win', 'banked'] },
    done: ({ amount }) => onBanked(amount, place),
  });

  // The second tap of a double tap may land on what has just come up under it.
  const isMoving = answering.busy || pushing.busy || banking.busy;
  return {
    phase,
    place,
    question,
    chosen,
    worth,
    endsAt,
    isBanking: banking.busy,
    isPushing: pushing.busy,
    answer(answerId: number): void {
      if (chosen !== undefined || isMoving) return;
      setChosen(answerId);
      notePlayed(stake);
      // The server times the question from here on.
      setEndsAt(undefined);
      void answering.run(answerId);
    },
    timeUp,
    push: () => void (isMoving || pushing.run()),
    bank: () => void (isMoving || banking.run(gameId)),
  };
}
