import type { Id, None } from './params';

/** What the certificate shows if the server isn't asked or doesn't send it. */
type SkillCertificate = {
  /** The category, as an id or a code. */
  categoryId?: Id;
  categoryCode?: string;
  userName?: string;
  achievement?: string;
  date?: string;
  verifyId?: string;
  certId?: string;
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
