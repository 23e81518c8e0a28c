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

type Badge = { badgeId: Id; badgeName?: string };

type BadgeEarned = Partial<Badge> & {
  badgeLevel?: string;
  badgeIcon?: string;
  badgeColor?: string;
  score?: number;
  description?: string;
};

/** What stands on it when the server isn't asked, or says nothing of it. */
type SkillCertificate = {
  categoryCode?: string;
  userName?: string;
  achievement?: string;
  date?: string;
  verifyId?: string;
  certId?: string;
};

/** An employer's, to an assessment. */
type Invitation = {
  company?: string;
  role?: string;
  deadline?: string;
  questionCount?: number;
  duration?: string;
  logo?: string;
  logoColor?: string;
  description?: string;
  assessmentId?: Id;
};

export interface CareerParams {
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
  badges: None;
  'badge-detail': { badgeId: Id };
  'badge-test': Badge;
  'badge-purchase': Badge;
  'badge-earned': BadgeEarned;
  'skill-passport': None;
  certificate: SkillCertificate;
  resume: None;
  'career-tree': None;
  'interview-prep': None;
  'prep-packs': None;
  'assessment-invite': Invitation;
  'assessment-banks': Invitation;
  'job-squads': None;
  'job-invites': None;
  jobs: None;
}

export type CareerKey = keyof CareerParams;
