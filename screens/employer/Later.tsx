/*
 * Serves several routes with one screen, which looks up the text for the given feature and shows
 * it in ComingSoon.
 */
import { ComingSoon } from '@/member-frame/kit';
import type { ScreenProps } from '@/utils/routes';

/**
 * The keys are also the allowed values of the feature prop, so adding an entry is enough to allow
 * another one.
 */
const FEATURES = {
  'employer-match': {
    title: 'Employer Match',
    description: 'Get matched with employers based on your skills — coming in v2.',
  },
  'candidate-profile': {
    title: 'Candidate Profile',
    description: 'View detailed candidate profiles — coming in v2.',
  },
  'assessment-results': {
    title: 'Assessment Results',
    description: 'View assessment scores — coming in v2.',
  },
  'hiring-challenge': {
    title: 'Hiring Challenge',
    description: 'Create challenges for hiring — coming in v2.',
  },
  verification: {
    title: 'Employer Verification',
    description: 'Verify your employer profile — coming in v2.',
  },
  'match-requests': {
    title: 'Match Requests',
    description: 'Manage talent match requests — coming in v2.',
  },
} as const;

/**
 * Derived from the table, so the compiler rejects a feature without a text and the lookup below
 * needs no fallback.
 */
export type LaterKey = keyof typeof FEATURES;

/** The screens for employers that a later version will have. */
export default function LaterScreen({
  feature,
  onBack,
}: Pick<ScreenProps, 'onBack'> & { feature: LaterKey }) {
  return <ComingSoon {...FEATURES[feature]} onBack={onBack} />;
}
