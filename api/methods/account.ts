import type { AccountProfile } from '../wire';
import { fields, type Id, or, post, read, soon } from './row';

/** Own profile, account changes, settings, account deletion, support tickets. */
export const account = {
  getMyProfile: read<[], AccountProfile>('/api/profile/me'),

  profileMe: read<[], AccountProfile>('/api/profile/me'),

  getProfileCompleteness: read('/api/profile/completeness'),

  updateProfile: post<[fields: object]>('/api/profile/update', fields),
  saveOnboarding: soon<[answers: object]>('/api/profile/update', fields),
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

  getSocialProfile: read('/api/social-profile'),
  saveSocialProfile: post<[profile: object]>('/api/social-profile/save', fields),

  getLinkedAccounts: read('/api/linked-accounts'),

  getNotificationPrefs: read('/api/settings/prefs'),
  saveNotificationPrefs: post<[prefs: object]>('/settings/notifications', fields),

  saveCommPrefs: post<[prefs: object]>('/settings/comm-preferences', fields),

  savePrivacyPrefs: post<[prefs: object]>('/settings/privacy', fields),
  saveTalentPoolPrefs: post<[prefs: object]>('/settings/talent-pool', fields),

  selfExclude: post<[days: number]>('/settings/self-exclude', 'days'),

  getSessions: read('/settings/sessions'),
  revokeSession: post<[sessionId: Id]>('/settings/sessions/revoke', 'session_id'),

  revokeAllOtherSessions: post('/settings/sessions/revoke-all'),

  sendDeleteOtp: post('/api/account/delete-otp'),
  canDeleteAccount: read('/api/account/can-delete'),

  deleteAccount: post<[confirmation: { otp: string } | { password: string }]>(
    '/api/account/delete',
    fields,
  ),

  getSupportTickets: read('/api/support/tickets'),
  createSupportTicket: post<
    [title: string, description: string, priority: string, screenshot?: string, category?: string]
  >(
    '/api/support/tickets/create',
    'title',
    'description',
    'priority',
    or('screenshot_b64', ''),
    or('category', 'bug'),
  ),
  getTicketDetail: read<[ticketId: Id]>('/api/support/tickets/<id>'),
  replyToTicket: post<[ticketId: Id, message: string]>(
    '/api/support/tickets/reply',
    'ticket_id',
    'message',
  ),
};
