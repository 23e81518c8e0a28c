import type { RouteParams } from '../../utils/routes';
import type { ExamsParams } from '../../utils/routes/exams';
import {
  type Screens,
  screen,
  standard,
  withBalance,
  withParams,
  withParamsAndBalance,
  withRestored,
} from './row';

const examIntro = () => import('../../screens/exams/ExamIntro');

const examResult = () => import('../../screens/exams/ExamResult');

/** Another exam or badge starts afresh. */
const ofExam = {
  identity: ({ certificationId, certId }: RouteParams) => String(certificationId || certId),
};

export const examsScreens: Screens<ExamsParams> = {
  'course-exam': screen(examIntro, withParams, ofExam),
  'community-exam-intro': screen(examIntro, withParams, ofExam),
  'exam-quiz': screen(
    () => import('../../screens/exams/ExamQuestion'),
    (frame) => ({ ...withRestored(frame), ...withBalance(frame) }),
  ),
  'community-exam-review': screen(() => import('../../screens/exams/ExamReview'), withParams),
  'community-exam-retake': screen(
    () => import('../../screens/exams/ExamRetake'),
    withParamsAndBalance,
  ),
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
};
