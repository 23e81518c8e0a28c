/*
 * Ties the exam route keys to lazily imported screens, several of which are named exports of one
 * module.
 */
import type { RouteParams } from '@/utils/routes';
import type { ExamsParams } from '@/utils/routes/exams';
import { type Screens, screen } from './row';

/**
 * Its default serves the two intro keys, and the next two loaders take further components from it.
 */
const examIntro = () => import('@/screens/exams/ExamIntro');

/**
 * Wraps the named export as default, the shape that a plain import() of a screen gives.
 */
const examQuestion = async () => ({ default: (await examIntro()).ExamQuestion });

const examReview = async () => ({ default: (await examIntro()).ExamReview });

/**
 * Shared by 'exam-results' and 'community-exam-result'.
 */
const examResult = () => import('@/screens/exams/ExamResult');

const retakeStatus = async () => ({
  default: (await import('@/screens/exams/ExamRetake')).ExamRetakeStatus,
});

/** For another exam or badge, the page starts again. */
const examOptions = {
  // An empty certificationId also falls through to certId. With certId 3 alone the text is "3";
  // with neither it is "undefined", the same for every such visit.
  identity: ({ certificationId, certId }: RouteParams) => String(certificationId || certId),
};

export const examsScreens: Screens<ExamsParams> = {
  'course-exam': screen(examIntro, examOptions),
  'community-exam-intro': screen(examIntro, examOptions),
  'exam-quiz': screen(examQuestion),
  'community-exam-review': screen(examReview),
  'community-exam-retake': screen(() => import('@/screens/exams/ExamRetake')),
  'community-exam-retake-status': screen(retakeStatus, {
    needs: { param: 'amount', otherwise: 'community-certification' },
  }),
  'community-certificate': screen(() => import('@/screens/exams/Certificate')),
  'exam-results': screen(examResult),
  'community-exam-result': screen(examResult),
  'community-certification': screen(() => import('@/screens/exams/Certification')),
  'community-agent': screen(() => import('@/screens/exams/Agent')),
  'community-apps': screen(() => import('@/screens/exams/Apps')),
};
