/*
 * Connects the employer keys to their screens. Several keys have no page of their own and share
 * the Later screen, which is told by its feature prop which key was opened. Two other screens,
 * postings and billing, are each reached by a longer and a shorter key.
 */
import type { LaterKey } from '../../screens/employer/Later';
import type { EmployerKey } from '../../utils/routes';
import { type Routes, screen, standard } from './row';

const postings = () => import('../../screens/employer/MyPostings');
const billing = () => import('../../screens/employer/Billing');

const laterScreen = () => import('../../screens/employer/Later');

/**
 * The feature is fixed when the table is built, and onBack when a frame arrives:
 * later('verification') gives { feature: 'verification', onBack: back }. LaterKey limits the
 * argument to keys that the Later screen declares.
 */
const later = (feature: LaterKey) => screen(laterScreen, ({ back }) => ({ feature, onBack: back }));

export const employerRoutes: Routes<EmployerKey> = {
  'employer-register': screen(() => import('../../screens/employer/Register'), standard),
  'employer-dashboard': screen(() => import('../../screens/employer/Dashboard'), standard),
  'employer-match': later('employer-match'),
  'talent-search': screen(() => import('../../screens/employer/TalentSearch'), standard),
  'candidate-profile': later('candidate-profile'),
  'create-assessment': screen(() => import('../../screens/employer/CreateAssessment'), standard),
  'assessment-results': later('assessment-results'),
  'post-task': screen(() => import('../../screens/employer/PostTask'), standard),
  'review-submissions': screen(() => import('../../screens/employer/ReviewSubmissions'), standard),
  'hiring-challenge': later('hiring-challenge'),
  verification: later('verification'),
  'match-requests': later('match-requests'),
  'employer-analytics': screen(() => import('../../screens/employer/Analytics'), standard),
  'anonymous-talent': screen(() => import('../../screens/employer/AnonymousTalent'), standard),
  'employer-my-postings': screen(postings, standard),
  'my-postings': screen(postings, standard),
  'employer-billing': screen(billing, standard),
  billing: screen(billing, standard),
};
