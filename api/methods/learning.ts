import { type Id, post, quickPost, readRoute } from './route';

/** Older courses, certification, skill badges, passport and careers. */
export const learning = {
  getCourses: readRoute('/api/courses'),
  getCourseDetail: readRoute<[courseSlug: string]>('/api/courses/<course slug>'),
  getCourseLessons: readRoute<[courseId: Id]>('/api/course/<course id>/lessons'),
  completeCourseLesson: post<[courseId: Id, lessonId: Id]>(
    '/api/course/<course id>/lesson/<lesson id>/complete',
  ),
  certStart: quickPost<[certificationId: Id]>('/api/cert/start', 'certification_id'),
  certSubmit: quickPost<[attemptId: Id, answers: object]>(
    '/api/cert/submit',
    'attempt_id',
    'answers',
  ),
  certStatus: readRoute<[certificationId: Id]>('/api/cert/status', 'certification_id'),
  getBadges: readRoute('/api/badges'),
  getBadgeDetail: readRoute<[badgeId: Id]>('/api/badges/<badge id>'),
  purchaseBadge: post<[badgeId: Id]>('/api/badge/purchase', 'badge_id'),
  startAssessment: quickPost<[badgeId: Id]>('/api/assessment/start', 'badge_id'),
  submitAssessment: post<[attemptId: Id, answers: object]>(
    '/api/assessment/submit',
    'attempt_id',
    'answers',
  ),
  getSkillCertificate: readRoute<[categoryCode: string]>('/api/skill-certificate', 'category_code'),
  getSkillPassport: readRoute('/api/skill-passport'),
  getResume: readRoute('/api/resume'),
  getCareerTree: readRoute('/api/career-tree'),
  getJobSquads: readRoute('/api/job-squads'),
  joinSquad: post<[squadId: Id]>('/job-squads/<squad id>/join'),
  getJobInvites: readRoute('/api/job-invites'),
  respondToJobInvite: post<[inviteId: Id, action: string]>(
    '/job-invite/<invite id>/respond',
    'action',
  ),
};
