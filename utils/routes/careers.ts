import type { Id, NoParams } from './params';

/** What the certificate shows if the server isn't asked or doesn't send it. */
type SkillCertificate = {
  /** The category, as an id or a code. */
  categoryId?: Id;
  categoryCode?: string;
  userName?: string;
  achievement?: string;
  date?: string;
  verifyId?: string;
};

/** An employer's invitation to an assessment. */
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

export interface CareersParams {
  'skill-passport': NoParams;
  certificate: SkillCertificate;
  resume: NoParams;
  'career-tree': NoParams;
  'interview-prep': NoParams;
  'prep-packs': NoParams;
  'assessment-invite': Invitation;
  'assessment-banks': Invitation;
  'job-squads': NoParams;
  'job-invites': NoParams;
  jobs: NoParams;
}
