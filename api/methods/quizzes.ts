/*
 * Builds the route table for finding, playing, making and rating quizzes. Play is keyed by an
 * attempt id, which goes into the params for checking and submitting but into the path for the
 * boss level and the replay. Submitting is a `quickPost`, so it gives up soon, whereas starting a
 * quiz waits long for its reply. Objects from the caller travel in two ways: filters are picked
 * out one by one with defaults, edits are copied whole.
 */
import { fields, type Id, mapped, orDefault, post, quickPost, readRoute } from './route';

/**
 * `getExploreQuizzes` names each of these keys in its `mapped` function, so a filter added here
 * isn't sent until it is added there too.
 */
export interface QuizFilters {
  category?: string;
  difficulty?: string;
  sort?: string;
  /**
   * An empty text is passed on as it is; only `page` and `limit` have a fallback.
   */
  search?: string;
  /**
   * Counts from 1: both a missing page and 0 are sent as 1.
   */
  page?: number;
  /**
   * 0 doesn't mean "none" or "no limit", as `||` turns it into 20. With `{ page: 3, limit: 0 }`
   * the request asks for page 3 and limit 20.
   */
  limit?: number;
}

/**
 * Holds only what is to change: `editQuiz` spreads it after `config_id`, and keys that are
 * `undefined` aren't sent. A key added here goes out without any change to the route.
 */
interface QuizChanges {
  title?: string;
  description?: string;
  category_id?: Id;
  difficulty?: string;
}

/** Quiz catalogue and play, member-made quizzes, ratings, dashboard. */
export const quizzes = {
  getCategories: readRoute('/api/categories'),

  getCategoryDetail: readRoute<[categoryCode: string, page?: number]>(
    '/api/category/<category code>',
    'page',
  ),

  getExploreQuizzes: readRoute<[filters?: QuizFilters]>(
    '/api/explore',
    mapped<QuizFilters>((filters) => ({
      category: filters.category,
      difficulty: filters.difficulty,
      sort: filters.sort,
      search: filters.search,
      page: filters.page || 1,
      limit: filters.limit || 20,
    })),
  ),

  getChallengeDetail: readRoute<[configId: Id]>('/api/challenge/detail', 'config_id'),

  startQuiz: post<[categoryCode: string, entryFee?: number]>(
    '/api/mobile/quiz/start',
    'category_code',
    orDefault('entry_fee', 0),
  ),

  // Only the first answer to a question counts, so it may be sent twice.
  checkAnswer: readRoute<[attemptId: Id, questionId: Id, answerId: Id]>(
    '/api/mobile/quiz/check',
    'attempt_id',
    'question_id',
    'answer_id',
  ),
  submitQuiz: quickPost<[attemptId: Id, answers: object, seconds: number]>(
    '/api/mobile/quiz/submit',
    'attempt_id',
    'answers',
    'time_spent',
  ),

  submitBossLevel: post<[attemptId: Id, answerIndex: number]>(
    '/challenge/<attempt id>/boss-level/submit',
    'answer_index',
  ),

  getReplayData: readRoute<[attemptId: Id]>('/challenge/replay/<attempt id>/json'),

  getLearningPath: readRoute<[attemptId: Id]>('/api/learning-path', 'attempt_id'),

  getLeaderboard: readRoute('/api/leaderboard'),

  getDashboardStats: readRoute('/api/dashboard'),
  dismissSignupPopup: post('/dashboard/dismiss-signup-popup'),

  getMyQuizzes: readRoute<[limit?: number, offset?: number]>(
    '/api/my-quizzes',
    orDefault('limit', 20),
    orDefault('offset', 0),
  ),

  getQuizDetail: readRoute<[configId: Id]>('/api/quiz/detail', 'config_id'),

  createQuiz: post<
    [
      title: string,
      description: string,
      categoryId: Id,
      difficulty: string,
      questions: readonly object[],
    ]
  >('/quiz/create/submit', 'title', 'description', 'category_id', 'difficulty', 'questions'),

  aiGenerateQuiz: post<[topic: string, categoryId: Id, numQuestions: number, difficulty: string]>(
    '/quiz/ai-generate/run',
    'topic',
    'category_id',
    'num_questions',
    'difficulty',
  ),

  editQuiz: post<[configId: Id, changes: QuizChanges]>('/api/quiz/edit', 'config_id', fields),
  deleteQuiz: post<[configId: Id]>('/api/quiz/delete', 'config_id'),

  rateQuiz: post<[quizId: Id, stars: number, comment?: string]>(
    '/quiz/rate',
    'quiz_id',
    'stars',
    orDefault('comment', ''),
  ),
  getQuizRating: readRoute<[configId: Id]>('/quiz/rating/<config id>'),
};
