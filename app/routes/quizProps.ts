/*
 * Builds the props of the quiz detail, play and result pages from a frame, turning params into
 * values with defaults and navigation into callbacks. The pages hand data on through params: the
 * detail page sends a configId to pay-entry, and a finished play sends its score and winnings to
 * quiz-result, where quizResult reads them back. The wallet balance comes separately, from the
 * figures store.
 */
import { api } from '../../api/backend';
import { figures } from '../../services/figures';
import { messageOf } from '../../utils/failure';
import { number, record, text } from '../../utils/json';
import { useStore } from '../../utils/store';
import type { Frame } from './row';

/** Shown when a quiz page is opened without a quiz. */
const SAMPLE_QUIZ = {
  id: 1,
  name: 'General Knowledge',
  category: 'General',
  entry_fee: 50,
  questions: 10,
  time_limit: '2:30',
  difficulty: 'Beginner',
  players: 54622,
  rewards: [],
};

export const quizDetail = ({ go, back, params }: Frame) => ({
  config: params.config ?? SAMPLE_QUIZ,
  onPlay: (configId: number) => go('pay-entry', { configId, quiz: params.config }),
  onBack: back,
});

/**
 * A hook, so it must be called while rendering; quizDetail is a plain function and leaves the
 * balance to it. The selector picks cash alone out of the store.
 */
export const useWalletBalance = () => ({ walletBalance: useStore(figures, ({ cash }) => cash) });

export function quizPlay({ go, back, params }: Frame) {
  const quizData = record(params.quizData);
  // An attemptId in the params wins; when it yields 0 or nothing, the one inside quizData is used.
  const attemptId = number(params.attemptId) || number(quizData.attempt_id);
  const { configId, categoryName } = params;
  return {
    attemptId,
    configId: configId || 1,
    categoryName: categoryName || 'Quiz',
    questions: quizData.questions,
    entryFee: params.entryFee || 0,
    onExit: back,
    /** The result opens whatever becomes of the submission. */
    async onComplete(score: number, total: number, answers: unknown[], seconds: number) {
      // An attempt id of 0 counts as none. When nothing is submitted the reply is {}, so the
      // winnings become 0 and false.
      const judged = attemptId && answers.length > 0;
      const reply = judged ? await submit(attemptId, answers, seconds) : {};
      go('quiz-result', {
        score,
        total,
        categoryName,
        configId,
        coinsEarned: reply.coins_earned || 0,
        kesWon: reply.kes_won || 0,
        jackpotWon: reply.jackpot_won || false,
        jackpotCoins: reply.jackpot_coins || 0,
      });
    },
  };
}

/**
 * Catches a failed call and returns {}, so the await in onComplete doesn't reject and the code
 * after it still runs.
 */
async function submit(attemptId: number, answers: unknown[], seconds: number) {
  try {
    // The await must stay inside the try, or a rejected call would slip past the catch.
    const reply = record(await api.submitQuiz(attemptId, answers, seconds));
    if (reply.success === false) {
      console.warn('[quiz] submit refused for attempt %s: %s', attemptId, text(reply.error));
    }
    return reply;
  } catch (error) {
    console.warn('[quiz] submit failed for attempt %s: %s', attemptId, messageOf(error));
    return {};
  }
}

/**
 * A score of 0 is kept, since ?? replaces just null and undefined, while an empty categoryName
 * becomes 'Quiz'. The jackpot params reach the screen under the names bonusWon and bonusCoins.
 */
export const quizResult = ({ go, params }: Frame) => ({
  score: params.score ?? 0,
  total: params.total ?? 10,
  coinsEarned: params.coinsEarned,
  kesWon: params.kesWon,
  bonusWon: params.jackpotWon,
  bonusCoins: params.jackpotCoins,
  categoryName: params.categoryName || 'Quiz',
  configId: params.configId,
  onPlayAgain: () => go('quiz'),
  onHome: () => go('home'),
  onNavigate: go,
});
