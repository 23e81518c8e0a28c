import type { QuizKey } from '../../utils/routes';
import { quizDetail, quizPlay, quizResult, useWalletBalance } from './quizProps';
import { named, type Routes, screen, standard, withBalance, withParams } from './row';

export const quizzesRoutes: Routes<QuizKey> = {
  'legacy-home': screen('HomeScreen', ({ go }) => ({ onNavigate: go })),
  'marketing-home': screen('MarketingHomeScreen', ({ go }) => ({
    onNavigate: go,
    onSignUp: () => {},
    onLogin: () => {},
  })),
  explore: screen('ExploreScreen', ({ go }) => ({ onNavigate: go })),
  categories: screen('ExploreScreen', ({ go }) => ({ onNavigate: go })),
  search: screen('ExploreScreen', ({ go }) => ({ onNavigate: go })),
  quiz: screen('QuizScreen', (frame) => ({
    ...withBalance(frame),
    initialCategory: frame.params.category,
  })),
  'my-quizzes': screen('MyQuizzesScreen', standard),
  'edit-quiz': screen('EditQuizScreen', withParams),
  'category-detail': screen('CategoryDetailScreen', (frame) => ({
    ...standard(frame),
    categoryCode: frame.params.categoryCode || 'general',
  })),
  'quiz-detail': screen('ChallengeDetailScreen', quizDetail, { useLive: useWalletBalance }),
  'pay-entry': screen('PayEntryScreen', (frame) => ({
    ...withBalance(frame),
    quiz: frame.params.quiz,
  })),
  'ready-room': screen(
    'ReadyRoomScreen',
    named('configId', 'categoryName', 'entryFee', 'quizData'),
  ),
  'quiz-play': screen('QuizPlayScreen', quizPlay),
  'quiz-result': screen('QuizResultScreen', quizResult),
  'quiz-replay': screen('QuizReplayScreen', named('attemptId')),
  'quiz-rating': screen('QuizRatingScreen', named('configId')),
  'boss-level': screen('BossLevelScreen', standard),
  'quick-play': screen('QuickPlayScreen', standard),
  'flash-challenges': screen('QuickPlayScreen', standard),
  'learning-path': screen('LearningPathScreen', withParams),
  dashboard: screen('DashboardScreen', standard),
};
