import type { EmployerKey } from '../../utils/routes';
import { type Routes, screen, standard } from './row';

export const employerRoutes: Routes<EmployerKey> = {
  'employer-register': screen('EmployerRegisterScreen', standard),
  'employer-dashboard': screen('EmployerDashboardScreen', standard),
  'employer-match': screen('EmployerMatchScreen', standard),
  'talent-search': screen('TalentSearchScreen', standard),
  'candidate-profile': screen('CandidateProfileScreen', standard),
  'create-assessment': screen('CreateAssessmentScreen', standard),
  'assessment-results': screen('AssessmentResultsScreen', standard),
  'post-task': screen('PostTaskScreen', standard),
  'review-submissions': screen('ReviewSubmissionsScreen', standard),
  'hiring-challenge': screen('HiringChallengeScreen', standard),
  verification: screen('EmployerVerificationScreen', standard),
  'match-requests': screen('MatchRequestsScreen', standard),
  'employer-analytics': screen('EmployerAnalyticsScreen', standard),
  'anonymous-talent': screen('AnonymousTalentScreen', standard),
  'employer-my-postings': screen('EmployerMyPostingsScreen', standard),
  'my-postings': screen('EmployerMyPostingsScreen', standard),
  'employer-billing': screen('EmployerBillingScreen', standard),
  billing: screen('EmployerBillingScreen', standard),
};
