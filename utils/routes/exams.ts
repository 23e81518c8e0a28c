import type { Id, None } from './params';

/** An exam, by either name of its id, and the course that leads to it. */
type Exam = { certificationId?: Id; certId?: Id; certificationName?: string; courseId?: Id };

/** How an attempt at an exam ended; the page says what it assumes for whatever is missing. */
export type ExamOutcome = {
  certId?: Id;
  courseId?: Id;
  certificationName?: string;
  passed?: boolean;
  /** Right answers. */
  score?: number;
  total?: number;
  /** Percent, as is the mark. */
  scorePct?: number;
  passingScore?: number;
  certCode?: string;
  /** Server times. */
  expiresAt?: string;
  nextAttemptAt?: string;
  cooldownDays?: number;
  retakeUsd?: number;
  retakeLocal?: number;
  /** Weakest first. */
  categories?: readonly unknown[];
  /** Submitted on another phone, while this one held answers too. */
  elsewhere?: boolean;
};

/** A payment into the member's cash, made for an exam. */
type ExamPayment = Exam & {
  isRetake?: boolean;
  paymentId?: Id;
  /** Shillings, and with what M-Pesa takes. */
  amount?: number;
  total?: number;
  phone?: string;
};

export interface ExamsParams {
  'course-exam': Exam & { slug?: string; stageN?: string };
  'community-exam-intro': Exam;
  'exam-quiz': Exam;
  'community-exam-review': Exam;
  'community-exam-retake': Exam;
  'community-exam-retake-status': ExamPayment;
  'community-certificate': Exam;
  'exam-results': ExamOutcome;
  'community-exam-result': ExamOutcome;
  'community-certification': None;
  'community-agent': None;
  'community-apps': None;
}
