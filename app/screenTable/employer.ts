import type { LaterKey } from '../../screens/employer/Later';
import type { EmployerParams } from '../../utils/routes/employer';
import { type Frame, type Screens, screen, standard } from './row';

const postings = () => import('../../screens/employer/MyPostings');

const billing = () => import('../../screens/employer/Billing');

const later = () => import('../../screens/employer/Later');

const about =
  (feature: LaterKey) =>
  ({ back }: Frame) => ({ feature, onBack: back });

export const employerScreens: Screens<EmployerParams> = {
  'employer-register': screen(() => import('../../screens/employer/Register'), standard),
  'employer-dashboard': screen(() => import('../../screens/employer/Dashboard'), standard),
  'employer-match': screen(later, about('employer-match')),
  'talent-search': screen(() => import('../../screens/employer/TalentSearch'), standard),
  'candidate-profile': screen(later, about('candidate-profile')),
  'create-assessment': screen(() => import('../../screens/employer/CreateAssessment'), standard),
  'assessment-results': screen(later, about('assessment-results')),
  'post-task': screen(() => import('../../screens/employer/PostTask'), standard),
  'review-submissions': screen(() => import('../../screens/employer/ReviewSubmissions'), standard),
  'hiring-challenge': screen(later, about('hiring-challenge')),
  verification: screen(later, about('verification')),
  'match-requests': screen(later, about('match-requests')),
  'employer-analytics': screen(() => import('../../screens/employer/Analytics'), standard),
  'anonymous-talent': screen(() => import('../../screens/employer/AnonymousTalent'), standard),
  'employer-my-postings': screen(postings, standard),
  'my-postings': screen(postings, standard),
  'employer-billing': screen(billing, standard),
  billing: screen(billing, standard),
};
