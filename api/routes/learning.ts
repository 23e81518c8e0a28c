import { type Id, post } from './row';

/** Older courses, certification, skill badges, passport and careers. */
export const learning = {
  getCourses: post('/api/courses'),
  getCourseDetail: post<[courseSlug: string]>('/api/courses/<course slug>'),
  getCourseLessons: post<[courseId: Id]>('/api/course/<course id>/lessons'),
  completeCourseLesson: post<[courseId: Id, lessonId: Id]>(
    '/api/course/<course id>/lesson/<lesson id>/complete',
  ),
  certStart: post<[certificationId: Id]>('/api/cert/start', 'certification_id'),
  certSubmit: post<[attemptId: Id, answers: object]>('/api/cert/submit', 'attempt_id', 'answers'),
  certStatus: post<[certificationId: Id]>('/api/cert/status', 'certification_id'),
  getBadges: post('/api/badges'),
  getBadgeDetail: post<[badgeId: Id]>('/api/badges/<badge id>'),
  purchaseBadge: post<[badgeId: Id]>('/api/badge/purchase', 'badge_id'),
  startAssessment: post<[badgeId: Id]>('/api/assessment/start', 'badge_id'),
  submitAssessment: post<[attemptId: Id, answers: object]>(
    '/api/assessment/submit',
    'attempt_id',
    'answers',
  ),
  getSkillCertificate: post<[categoryCode: string]>('/api/skill-certificate', 'category_code'),
  getSkillPassport: post('/api/skill-passport'),
  getResume: post('/api/resume'),
  getCareerTree: post('/api/career-tree'),
  getJobSquads: post('/api/job-squads'),
  joinSquad: post<[squadId: Id]>('/job-squads/<squad id>/join'),
  getJobInvites: post('/api/job-invites'),
  respondToJobInvite: post<[inviteId: Id, action: string]>(
    '/job-invite/<invite id>/respond',
    'action',
  ),
};
