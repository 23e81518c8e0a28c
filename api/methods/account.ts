import type { AccountProfile } from '@/api/replies';
import { fields, type Id, orDefault, post, quickPost, readRoute } from './route';

/** Own profile, account changes, settings, account deletion, support tickets. */
export const account = {
  getMyProfile: readRoute<[], AccountProfile>('/api/profile/me'),

  profileMe: readRoute<[], AccountProfile>('/api/profile/me'),

  getProfileCompleteness: readRoute('/api/profile/completeness'),

  updateProfile: post<[fields: object]>('/api/profile/update', fields),
  saveOnboarding: quickPost<[answers: object]>('/api/profile/update', fields),
  uploadAvatar: post<[base64: string]>('/api/v1/profile/avatar', 'image'),

  changePassword: post<[currentPassword: string, newPassword: string, confirmPassword: string]>(
    '/api/account/change-password',
    'current_password',
    'new_password',
    'confirm_password',
  ),

  changeEmail: post<[newEmail: string, password: string]>(
    '/api/account/change-email',
    'new_email',
    'password',
  ),

  getSocialProfile: readRoute('/api/social-profile'),
  saveSocialProfile: post<[profile: object]>('/api/social-profile/save', fields),

  getLinkedAccounts: readRoute('/api/linked-accounts'),

  getNotificationPrefs: readRoute('/api/settings/prefs'),
  saveNotificationPrefs: post<[prefs: object]>('/settings/notifications', fields),

  saveCommPrefs: post<[prefs: object]>('/settings/comm-preferences', fields),

  savePrivacyPrefs: post<[prefs: object]>('/settings/privacy', fields),
  saveTalentPoolPrefs: post<[prefs: object]>('/settings/talent-pool', fields),

  selfExclude: post<[days: number]>('/settings/self-exclude', 'days'),

  getSessions: readRoute('/settings/sessions'),
  revokeSession: post<[sessionId: Id]>('/settings/sessions/revoke', 'session_id'),

  revokeAllOtherSessions: post('/settings/sessions/revoke-all'),

  sendDeleteOtp: post('/api/account/delete-otp'),
  canDeleteAccount: readRoute('/api/account/can-delete'),

  deleteAccount: post<[confirmation: { otp: string } | { password: string }]>(
    '/api/account/delete',
    fields,
  ),

  getSupportTickets: readRoute('/api/support/tickets'),
  createSupportTicket: post<
    [title: string, description: string, priority: string, screenshot?: string, category?: string]
  >(
    '/api/support/tickets/create',
    'title',
    'description',
    'priority',
    orDefault('screenshot_b64', ''),
    orDefault('category', 'bug'),
  ),
  getTicketDetail: readRoute<[ticketId: Id]>('/api/support/tickets/<id>'),
  replyToTicket: post<[ticketId: Id, message: string]>(
    '/api/support/tickets/reply',
    'ticket_id',
    'message',
  ),
};
