import { type Id, post, quickPost, readRoute } from './route';

/** Live quiz shows and their host's controls. */
export const liveShows = {
  getLiveQuizzes: readRoute('/api/live/list'),
  getLiveQuizStatus: readRoute<[showId: Id]>('/api/live/<show id>/status'),
  joinLiveQuiz: post<[showId: Id]>('/live/<show id>/join'),
  submitLiveAnswer: quickPost<[showId: Id, questionId: Id, answer: string]>(
    '/live/<show id>/answer',
    'question_id',
    'answer',
  ),

  startLiveQuiz: post<[showId: Id]>('/live/<show id>/host/start'),
  nextLiveQuestion: post<[showId: Id]>('/live/<show id>/host/next'),
  endLiveQuiz: post<[showId: Id]>('/live/<show id>/host/end'),
};
