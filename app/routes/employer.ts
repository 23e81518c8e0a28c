import type { EmployerKey } from '../../utils/routes';
import { notBuilt, type Routes, screen, standard } from './row';

const postings = () => import('../../screens/employer/MyPostings');
const billing = () => import('../../screens/employer/Billing');

export const employerRoutes: Routes<EmployerKey> = {
  'employer-register': screen(() => import('../../screens/employer/Register'), standard),
  'employer-dashboard': notBuilt('EmployerDashboardScreen', standard),
  'employer-match': notBuilt('EmployerMatchScreen', standard),
  'talent-search': notBuilt('TalentSearchScreen', standard),
  'candidate-profile': notBuilt('CandidateProfileScreen', standard),
  'create-assessment': notBuilt('CreateAssessmentScreen', standard),
  'assessment-results': notBuilt('AssessmentResultsScreen', standard),
  'post-task': screen(() => import('../../screens/employer/PostTask'), standard),
  'review-submissions': screen(() => import('../../screens/employer/ReviewSubmissions'), standard),
  'hiring-challenge': notBuilt('HiringChallengeScreen', standard),
  verification: notBuilt('EmployerVerificationScreen', standard),
  'match-requests': notBuilt('MatchRequestsScreen', standard),
  'employer-analytics': notBuilt('EmployerAnalyticsScreen', standard),
  'anonymous-talent': notBuilt('AnonymousTalentScreen', standard),
  'employer-my-postings': screen(postings, standard),
  'my-postings': screen(postings, standard),
  'employer-billing': screen(billing, standard),
  billing: screen(billing, standard),
};
