import type { EmployerKey } from '../../utils/routes';
import { notBuilt, type Routes, standard } from './row';

export const employerRoutes: Routes<EmployerKey> = {
  'employer-register': notBuilt('EmployerRegisterScreen', standard),
  'employer-dashboard': notBuilt('EmployerDashboardScreen', standard),
  'employer-match': notBuilt('EmployerMatchScreen', standard),
  'talent-search': notBuilt('TalentSearchScreen', standard),
  'candidate-profile': notBuilt('CandidateProfileScreen', standard),
  'create-assessment': notBuilt('CreateAssessmentScreen', standard),
  'assessment-results': notBuilt('AssessmentResultsScreen', standard),
  'post-task': notBuilt('PostTaskScreen', standard),
  'review-submissions': notBuilt('ReviewSubmissionsScreen', standard),
  'hiring-challenge': notBuilt('HiringChallengeScreen', standard),
  verification: notBuilt('EmployerVerificationScreen', standard),
  'match-requests': notBuilt('MatchRequestsScreen', standard),
  'employer-analytics': notBuilt('EmployerAnalyticsScreen', standard),
  'anonymous-talent': notBuilt('AnonymousTalentScreen', standard),
  'employer-my-postings': notBuilt('EmployerMyPostingsScreen', standard),
  'my-postings': notBuilt('EmployerMyPostingsScreen', standard),
  'employer-billing': notBuilt('EmployerBillingScreen', standard),
  billing: notBuilt('EmployerBillingScreen', standard),
};
