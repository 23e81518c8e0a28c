import { type Id, post, read, soon } from './row';

/** Live quiz shows and their host's controls. */
export const liveShows = {
  getLiveQuizzes: read('/api/live/list'),
  getLiveQuizStatus: read<[showId: Id]>('/api/live/<show id>/status'),
  joinLiveQuiz: post<[showId: Id]>('/live/<show id>/join'),
  submitLiveAnswer: soon<[showId: Id, questionId: Id, answer: string]>(
    '/live/<show id>/answer',
    'question_id',
    'answer',
  ),

  startLiveQuiz: post<[showId: Id]>('/live/<show id>/host/start'),
  nextLiveQuestion: post<[showId: Id]>('/live/<show id>/host/next'),
  endLiveQuiz: post<[showId: Id]>('/live/<show id>/host/end'),
};
