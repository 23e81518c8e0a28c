/*
 * Maps the career, exam and badge route keys to a lazily imported screen and to the function that
 * picks its props from the frame. Calling a loader imports the module, so building this table
 * loads none of the screens. A few rows add options as a third argument, for example how to tell
 * one exam from another. Keys that lead to the same screen share one loader.
 */
import type { RouteParams } from '../../utils/routes';
import type { CareerKey } from '../../utils/routes/careers';
import {
  type Routes,
  screen,
  standard,
  withBalance,
  withParams,
  withParamsAndBalance,
  withRestored,
} from './row';

/**
 * Named because two keys each use them: the course and the community exam open the same intro, and
 * both result keys the same result.
 */
const examIntro = () => import('../../screens/exams/ExamIntro');
const examResult = () => import('../../screens/exams/ExamResult');

/**
 * Shared by assessment-invite and assessment-banks, which open the same screen with the same kind
 * of props.
 */
const invitation = () => import('../../screens/careers/AssessmentInvite');

/** Another exam or badge starts afresh. */
const ofExam = {
  // The id may come under either name, and certificationId wins if both are set. String makes 7
  // and "7" the same exam, so the type of the id in the params doesn't matter.
  identity: ({ certificationId, certId }: RouteParams) => String(certificationId || certId),
};
/**
 * The props function must fit what the screen reads: standard for screens that need no params,
 * withParams for those opened for a certain item, and the balance variants where the balance is
 * needed too. exam-quiz merges two of them, and on a shared name the values of withBalance win
 * because they are spread last.
 */
export const careersRoutes: Routes<CareerKey> = {
  'course-exam': screen(examIntro, withParams, ofExam),
  'community-exam-intro': screen(examIntro, withParams, ofExam),
  'exam-quiz': screen(
    () => import('../../screens/exams/ExamQuestion'),
    (frame) => ({ ...withRestored(frame), ...withBalance(frame) }),
  ),
  'community-exam-review': screen(() => import('../../screens/exams/ExamReview'), withParams),
  'community-exam-retake': screen(() => import('../../screens/exams/ExamRetake'), withParams),
  'community-exam-retake-status': screen(
    () => import('../../screens/exams/ExamRetakeStatus'),
    withParamsAndBalance,
    {
      tells: { of: 'amount', otherwise: 'community-certification' },
    },
  ),
  'community-certificate': screen(() => import('../../screens/exams/Certificate'), withParams),
  'exam-results': screen(examResult, withParams),
  'community-exam-result': screen(examResult, withParams),
  'community-certification': screen(() => import('../../screens/exams/Certification'), standard),
  'community-agent': screen(() => import('../../screens/exams/Agent'), standard),
  'community-apps': screen(() => import('../../screens/exams/Apps'), standard),
  badges: screen(() => import('../../screens/badges/Badges'), standard),
  'badge-detail': screen(() => import('../../screens/badges/BadgeDetail'), withParams),
  'badge-test': screen(() => import('../../screens/badges/BadgeTest'), withParams),
  'badge-purchase': screen(
    () => import('../../screens/badges/BadgePurchase'),
    withParamsAndBalance,
  ),
  'badge-earned': screen(() => import('../../screens/badges/BadgeEarned'), withParams),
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
