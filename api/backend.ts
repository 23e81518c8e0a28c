import { BackendClient } from './client';
import { type Methods, methodsOf, post } from './routes/row';
import { wallet } from './routes/wallet';
import type { AccountProfile } from './wire';

const rows = {
  ...wallet,
  getMyProfile: post<[], AccountProfile>('/api/profile/me'),
  getUnreadCount: post('/notifications/unread-count'),
  submitQuiz: post<[attemptId: number, answers: unknown[], seconds: number]>(
    '/api/mobile/quiz/submit',
    'attempt_id',
    'answers',
    'time_spent',
  ),
};

/** The backend client with a method for every named route. */
export type BrivanoAPI = BackendClient & Methods<typeof rows>;

const client = new BackendClient();

export const api: BrivanoAPI = Object.assign(
  client,
  methodsOf(rows, (path, params) => client.call(path, params)),
);

export default api;
