import type { QuizConfig } from '../../member-frame/data/quizConfigs';
import type { AttemptAnswer, PlayedRound } from '../../member-frame/data/rounds';
import { balance } from '../../services/balance';
import { isRecord, number, record, text } from '../../utils/json';
import { useStore } from '../../utils/store';
import { type Frame, withParamsAndBalance } from './row';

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

export const quizDetail = ({ go, back, params, refreshFigures }: Frame) => ({
  config: params.config ?? SAMPLE_QUIZ,
  onPlay: (quiz: QuizConfig) => go('pay-entry', { quiz }),
  onBack: back,
  onNavigate: go,
  onBalanceChange: refreshFigures,
});

export const useWalletBalance = () => ({
  walletBalance: useStore(balance, ({ deposits }) => deposits),
});

export const quizHub = (frame: Frame) => ({
  ...withParamsAndBalance(frame),
  initialCategory: text(frame.params.category),
});

/** The steps that led to a round alone: nobody goes back into one that is over. */
const BEFORE_RESULT = ['ready-room', 'pay-entry'] as const;

export function quizPlay({ forward, back, params }: Frame) {
  const quizData = record(params.quizData);
  const attemptId = number(params.attemptId) || number(quizData.attempt_id);
  const { configId, categoryName } = params;
  return {
    attemptId,
    configId: number(configId),
    categoryName: text(categoryName) || 'Quiz',
    questions: quizData.questions,
    entryFee: number(params.entryFee),
    onExit: back,
    /** The result hands the round in, and says what became of it. */
    onComplete(
      score: number,
      total: number,
      answers: readonly AttemptAnswer[],
      seconds: number,
      open: number,
    ) {
      const round = attemptId && answers.length > 0 ? { attemptId, answers, seconds } : undefined;
      forward('quiz-result', { score, open, total, categoryName, configId, round }, BEFORE_RESULT);
    },
  };
}

export const quizResult = ({ go, params, refreshFigures }: Frame) => ({
  score: number(params.score),
  open: number(params.open),
  total: number(params.total, 10),
  coinsEarned: number(params.coinsEarned),
  kesWon: number(params.kesWon),
  bonusWon: params.jackpotWon === true,
  bonusCoins: number(params.jackpotCoins),
  isLate: params.isLate === true,
  categoryName: text(params.categoryName) || 'Quiz',
  configId: number(params.configId),
  practice: params.practice === true,
  round: isRecord(params.round) ? (params.round as unknown as PlayedRound) : undefined,
  onPlayAgain: () => go('quiz'),
  onHome: () => go('home'),
  onNavigate: go,
  onBalanceChange: refreshFigures,
});
