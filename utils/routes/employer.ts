/*
 * Lists the employer screens that ScreenParams inherits. Only the review of submissions declares a
 * field, and as that is optional, Navigate accepts the key alone there too.
 */
import type { NoParams } from './params';

export interface EmployerParams {
  'employer-register': NoParams;
  'employer-dashboard': NoParams;
  'employer-match': NoParams;
  'talent-search': NoParams;
  'candidate-profile': NoParams;
  'create-assessment': NoParams;
  'assessment-results': NoParams;
  'post-task': NoParams;
  'review-submissions': { taskName?: string };
  'hiring-challenge': NoParams;
  verification: NoParams;
  'match-requests': NoParams;
  'employer-analytics': NoParams;
  'anonymous-talent': NoParams;
  'employer-my-postings': NoParams;
  'my-postings': NoParams;
  'employer-billing': NoParams;
  billing: NoParams;
}
