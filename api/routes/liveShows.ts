import { type Id, post } from './row';

/** Live quiz shows and their host's controls. */
export const liveShows = {
  getLiveQuizzes: post('/api/live/list'),
  getLiveQuizStatus: post<[showId: Id]>('/api/live/<show id>/status'),
  joinLiveQuiz: post<[showId: Id]>('/live/<show id>/join'),
  submitLiveAnswer: post<[showId: Id, questionId: Id, answer: string]>(
    '/live/<show id>/answer',
    'question_id',
    'answer',
  ),
  startLiveQuiz: post<[showId: Id]>('/live/<show id>/host/start'),
  nextLiveQuestion: post<[showId: Id]>('/live/<show id>/host/next'),
  endLiveQuiz: post<[showId: Id]>('/live/<show id>/host/end'),
};
