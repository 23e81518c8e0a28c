import { type Id, post, read, soon } from './row';

/** Older courses, certification, skill badges, passport and careers. */
export const learning = {
  getCourses: read('/api/courses'),
  getCourseDetail: read<[courseSlug: string]>('/api/courses/<course slug>'),
  getCourseLessons: read<[courseId: Id]>('/api/course/<course id>/lessons'),
  completeCourseLesson: post<[courseId: Id, lessonId: Id]>(
    '/api/course/<course id>/lesson/<lesson id>/complete',
  ),
  certStart: soon<[certificationId: Id]>('/api/cert/start', 'certification_id'),
  certSubmit: soon<[attemptId: Id, answers: object]>('/api/cert/submit', 'attempt_id', 'answers'),
  certStatus: read<[certificationId: Id]>('/api/cert/status', 'certification_id'),
  getBadges: read('/api/badges'),
  getBadgeDetail: read<[badgeId: Id]>('/api/badges/<badge id>'),
  purchaseBadge: post<[badgeId: Id]>('/api/badge/purchase', 'badge_id'),
  startAssessment: post<[badgeId: Id]>('/api/assessment/start', 'badge_id'),
  submitAssessment: post<[attemptId: Id, answers: object]>(
    '/api/assessment/submit',
    'attempt_id',
    'answers',
  ),
  getSkillCertificate: read<[categoryCode: string]>('/api/skill-certificate', 'category_code'),
  getSkillPassport: read('/api/skill-passport'),
  getResume: read('/api/resume'),
  getCareerTree: read('/api/career-tree'),
  getJobSquads: read('/api/job-squads'),
  joinSquad: post<[squadId: Id]>('/job-squads/<squad id>/join'),
  getJobInvites: read('/api/job-invites'),
  respondToJobInvite: post<[inviteId: Id, action: string]>(
    '/job-invite/<invite id>/respond',
    'action',
  ),
};
