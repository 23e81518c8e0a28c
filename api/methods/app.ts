import { fixed, post, readRoute } from './route';

/** The app itself: its version, push registration, the chat service's token. */
export const app = {
  appVersion: readRoute('/app/version'),
  registerPushToken: post<[token: string]>(
    '/api/push/register',
    'token',
    fixed('push_type', 'expo'),
    fixed('device_type', 'mobile'),
  ),
  chatToken: readRoute<[deviceInfo: string]>('/api/v1/auth/chat-token', 'device_info'),
};
