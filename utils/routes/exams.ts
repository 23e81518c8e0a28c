import type { Id, NoParams } from './params';

/** An exam, and the course that prepares for it. Both names of the exam's id are accepted. */
type Exam = { certificationId?: Id; certId?: Id; certificationName?: string; courseId?: Id };

/** The result of an attempt at an exam. The page has defaults for what is missing. */
export type ExamOutcome = {
  certId?: Id;
  courseId?: Id;
  certificationName?: string;
  passed?: boolean;
  /** Right answers. */
  score?: number;
  total?: number;
  /** The score and the pass mark are in percent. */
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
  /** The exam was submitted on another phone, although this one also had answers. */
  elsewhere?: boolean;
};

/** A top-up of the cash wallet that pays for an exam. */
type ExamPayment = Exam & {
  isRetake?: boolean;
  paymentId?: Id;
  /** In shillings. `total` includes M-Pesa's charge. */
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
  'community-certification': NoParams;
  'community-agent': NoParams;
  'community-apps': NoParams;
}
