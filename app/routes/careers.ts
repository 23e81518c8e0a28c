import type { CareerKey, RouteParams } from '../../utils/routes';
import {
  notBuilt,
  type Routes,
  screen,
  standard,
  withBalance,
  withParams,
  withParamsAndBalance,
  withRestored,
} from './row';

const examIntro = () => import('../../screens/exams/ExamIntro');
const examResult = () => import('../../screens/exams/ExamResult');

/** Another exam starts afresh. */
const ofExam = {
  identity: ({ certificationId, certId }: RouteParams) => String(certificationId || certId),
};

export const careersRoutes: Routes<CareerKey> = {
  'course-exam': screen(examIntro, withParams, ofExam),
  'community-exam-intro': screen(examIntro, withParams, ofExam),
  'exam-quiz': screen(
    () => import('../../screens/exams/ExamQuestion'),
    (frame) => ({ ...withRestored(frame), ...withBalance(frame) }),
    ofExam,
  ),
  'community-exam-review': screen(() => import('../../screens/exams/ExamReview'), withParams),
  'community-exam-retake': screen(
    () => import('../../screens/exams/ExamRetake'),
    withParams,
    ofExam,
  ),
  'community-exam-retake-status': screen(
    () => import('../../screens/exams/ExamRetakeStatus'),
    withParamsAndBalance,
    { identity: ({ paymentId }) => String(paymentId) },
  ),
  'community-certificate': screen(() => import('../../screens/exams/Certificate'), withParams),
  'exam-results': screen(examResult, withParams),
  'community-exam-result': screen(examResult, withParams),
  'community-certification': notBuilt('V1Certification', standard),
  'community-agent': notBuilt('V1Agent', standard),
  'community-apps': notBuilt('V1Apps', standard),
  badges: notBuilt('BadgesScreen', standard),
  'badge-detail': notBuilt('BadgeDetailScreen', withParams),
  'badge-test': notBuilt('BadgeTestScreen', withParams),
  'badge-purchase': notBuilt('BadgePurchaseScreen', withParams),
  'badge-earned': notBuilt('BadgeEarnedScreen', withParams),
  'skill-passport': notBuilt('SkillPassportScreen', standard),
  certificate: notBuilt('CertificateScreen', withParams),
  resume: notBuilt('ResumeScreen', standard),
  'career-tree': notBuilt('CareerTreeScreen', standard),
  'interview-prep': notBuilt('InterviewPrepScreen', standard),
  'prep-packs': notBuilt('PrepPacksScreen', standard),
  'assessment-invite': notBuilt('AssessmentInviteScreen', withParams),
  'assessment-banks': notBuilt('AssessmentInviteScreen', withParams),
  'job-squads': notBuilt('JobSquadsScreen', standard),
  'job-invites': notBuilt('JobInvitesScreen', standard),
  jobs: notBuilt('JobsCareersScreen', standard),
};
