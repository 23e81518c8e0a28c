import type { CareersParams } from '../../utils/routes/careers';
import { type Screens, screen, standard, withParams } from './row';

const invitation = () => import('../../screens/careers/AssessmentInvite');

export const careersScreens: Screens<CareersParams> = {
  'skill-passport': screen(() => import('../../screens/careers/SkillPassport'), standard),
  certificate: screen(() => import('../../screens/careers/SkillCertificate'), withParams),
  resume: screen(() => import('../../screens/careers/Resume'), standard),
  'career-tree': screen(() => import('../../screens/careers/CareerTree'), standard),
  'interview-prep': screen(() => import('../../screens/careers/InterviewPrep'), standard),
  'prep-packs': screen(() => import('../../screens/careers/PrepPacks'), standard),
  'assessment-invite': screen(invitation, withParams),
  'assessment-banks': screen(invitation, withParams),
  'job-squads': screen(() => import('../../screens/careers/JobSquads'), standard),
  'job-invites': screen(() => import('../../screens/careers/JobInvites'), standard),
  jobs: screen(() => import('../../screens/careers/Jobs'), standard),
};
