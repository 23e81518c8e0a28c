/*
 * Ties the employer route keys to lazily imported screens. Some keys have a page of their own,
 * some are two names for one page, and the rest open a common page that is told which feature it
 * stands for.
 */
import type { LaterKey } from '@/screens/employer/Later';
import type { EmployerParams } from '@/utils/routes/employer';
import { type Screens, screen } from './row';

/**
 * Shared by 'employer-my-postings' and 'my-postings'.
 */
const postings = () => import('@/screens/employer/MyPostings');

/**
 * Shared by 'employer-billing' and 'billing'.
 */
const billing = () => import('@/screens/employer/Billing');

/**
 * Used by all the laterPage rows, which differ only in the feature they pass.
 */
const later = () => import('@/screens/employer/Later');

/** Opens a page about something that comes in a later version. */
const laterPage = (feature: LaterKey) => screen(later, { props: () => ({ feature }) });

/**
 * Each laterPage row passes its own route key as the feature. To give such a key a real page,
 * replace its call with screen(...) and a loader.
 */
export const employerScreens: Screens<EmployerParams> = {
  'employer-register': screen(() => import('@/screens/employer/Register')),
  'employer-dashboard': screen(() => import('@/screens/employer/Dashboard')),
  'employer-match': laterPage('employer-match'),
  'talent-search': screen(() => import('@/screens/employer/TalentSearch')),
  'candidate-profile': laterPage('candidate-profile'),
  'create-assessment': screen(() => import('@/screens/employer/CreateAssessment')),
  'assessment-results': laterPage('assessment-results'),
  'post-task': screen(() => import('@/screens/employer/PostTask')),
  'review-submissions': screen(() => import('@/screens/employer/ReviewSubmissions')),
  'hiring-challenge': laterPage('hiring-challenge'),
  verification: laterPage('verification'),
  'match-requests': laterPage('match-requests'),
  'employer-analytics': screen(() => import('@/screens/employer/Analytics')),
  'anonymous-talent': screen(() => import('@/screens/employer/AnonymousTalent')),
  'employer-my-postings': screen(postings),
  'my-postings': screen(postings),
  'employer-billing': screen(billing),
  billing: screen(billing),
};
