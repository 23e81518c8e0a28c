/*
 * Turns loosely typed page params into the props of the quiz screens, and their callbacks into
 * navigation. The params of one page feed the next: `quizPlay` packs the score and the played
 * round into the params of 'quiz-result', and `quizResult` unpacks them under the same names.
 * Rename a param in both places.
 */
import type { QuizConfig } from '@/member-frame/data/quizConfigs';
import type { AttemptAnswer, PlayedRound } from '@/member-frame/data/rounds';
import { isRecord, number, record, text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';

/** Shown when a quiz page is opened without a quiz. */
const SAMPLE_QUIZ = {
  id: 1,
  name: 'General Knowledge',
  category: 'General',
  entry_fee: 0.5,
  questions: 10,
  time_limit: '2:30',
  difficulty: 'Beginner',
  players: 54622,
};

/**
 * `??` falls back to the sample just for null or undefined.
 */
export const quizDetail = ({ onNavigate, params }: ScreenProps) => ({
  config: params.config ?? SAMPLE_QUIZ,
  isAwaited: params.isRound === true,
  onPlay: (quiz: QuizConfig) => onNavigate('pay-entry', { quiz }),
});

export const quizHub = ({ params }: ScreenProps) => ({ initialCategory: text(params.category) });

export function quizPlay({ onForward, onBack, params }: ScreenProps) {
  const quizData = record(params.quizData);
  // The id may come directly in the params or inside `quizData`. The first one that isn't zero
  // wins.
  const attemptId = number(params.attemptId) || number(quizData.attempt_id);
  const { configId, categoryName } = params;
  return {
    attemptId,
    configId: number(configId),
    categoryName: text(categoryName) || 'Quiz',
    questions: quizData.questions,
    entryFee: number(params.entryFee),
    onExit: onBack,
    /** The result page submits the round, and shows how it went. */
    onComplete(
      score: number,
      total: number,
      answers: readonly AttemptAnswer[],
      seconds: number,
      openCount: number,
    ) {
      const entryFee = number(params.entryFee);
      const playedRound = { attemptId, answers, seconds, entryFee };
      // Without an attempt or answers there is nothing to submit, but the result page still opens
      // with the score.
      const round = attemptId && answers.length > 0 ? playedRound : undefined;
      // `categoryName` and `configId` go on as they came, without the defaults above, as
      // `quizResult` applies its own.
      onForward('quiz-result', { score, open: openCount, total, categoryName, configId, round });
    },
  };
}

/**
 * Second arguments of `number` are fallbacks: without `right`, a score of 8 also counts as 8 right
 * answers, and a missing total becomes 10. Flags must be exactly true, and a `round` that isn't a
 * record is dropped.
 */
export const quizResult = ({ onNavigate, params }: ScreenProps) => ({
  score: number(params.score),
  rightCount: number(params.right, number(params.score)),
  openCount: number(params.open),
  total: number(params.total, 10),
  coinsEarned: number(params.coinsEarned),
  cashWon: number(params.kesWon),
  hasBonus: params.jackpotWon === true,
  bonusCoins: number(params.jackpotCoins),
  categoryName: text(params.categoryName) || 'Quiz',
  configId: number(params.configId),
  isPractice: params.practice === true,
  round: isRecord(params.round) ? (params.round as unknown as PlayedRound) : undefined,
  onPlayAgain: () => onNavigate('quiz'),
  onHome: () => onNavigate('home'),
});
