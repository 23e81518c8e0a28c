import type { None } from './params';

export interface EmployerParams {
  'employer-register': None;
  'employer-dashboard': None;
  'employer-match': None;
  'talent-search': None;
  'candidate-profile': None;
  'create-assessment': None;
  'assessment-results': None;
  'post-task': None;
  'review-submissions': { taskName?: string };
  'hiring-challenge': None;
  verification: None;
  'match-requests': None;
  'employer-analytics': None;
  'anonymous-talent': None;
  'employer-my-postings': None;
  'my-postings': None;
  'employer-billing': None;
  billing: None;
}
