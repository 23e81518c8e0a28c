/*
 * Ties the career route keys to lazily imported screens, none of which sets options.
 */
import type { CareersParams } from '@/utils/routes/careers';
import { type Screens, screen } from './row';

/**
 * Shared by 'assessment-invite' and 'assessment-banks', so a change of module here moves both keys
 * at once.
 */
const invitation = () => import('@/screens/careers/AssessmentInvite');

/**
 * The two keys that use invitation have identical rows, so the table passes nothing that tells
 * them apart.
 */
export const careersScreens: Screens<CareersParams> = {
  'skill-passport': screen(() => import('@/screens/careers/SkillPassport')),
  certificate: screen(() => import('@/screens/careers/SkillCertificate')),
  resume: screen(() => import('@/screens/careers/Resume')),
  'career-tree': screen(() => import('@/screens/careers/CareerTree')),
  'interview-prep': screen(() => import('@/screens/careers/InterviewPrep')),
  'prep-packs': screen(() => import('@/screens/careers/PrepPacks')),
  'assessment-invite': screen(invitation),
  'assessment-banks': screen(invitation),
  'job-squads': screen(() => import('@/screens/careers/JobSquads')),
  'job-invites': screen(() => import('@/screens/careers/JobInvites')),
  jobs: screen(() => import('@/screens/careers/Jobs')),
};
