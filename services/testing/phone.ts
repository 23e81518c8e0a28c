/*
 * Starts a copy of the app's services inside a test, signed in at a local server over real network
 * requests. Each start loads its own set of modules, with the backend's address, the secure
 * storage and the notifications replaced, so that several phones can run side by side without
 * sharing module state. The caller connects the chat when a test needs it and can poll for
 * results, as replies arrive in real time.
 */
import { runInThisContext } from 'node:vm';
import { pause } from '@/utils/pause';

// The preset's `fetch` needs a phone. This one really sends the requests.
Object.assign(globalThis, runInThisContext('({ fetch, Response, FormData, File, Blob })'));

export type Phone = Awaited<ReturnType<typeof startPhone>>;

/** Loads the app's modules again, as a second phone, and signs in at a running local server. */
export async function startPhone(url: string, login: string) {
  const notifications: { title: string; body: string }[] = [];
  const load = () => {
    // Unlike jest.mock, doMock isn't hoisted, so the factory can use this call's url. It has to
    // run before the requires below, as a loaded module keeps its imports.
    jest.doMock('@/platform/settings', () => ({ BACKEND_ORIGIN: url }));
    jest.doMock('@/platform/secureStorage', () => {
      const returnNull = async () => null;
      return { secureStorage: { get: returnNull, set: returnNull, remove: returnNull } };
    });
    jest.doMock('@/platform/callBody', () => jest.requireActual('@/platform/callBody.web'));
    jest.doMock('@/platform/formFile', () => jest.requireActual('@/platform/formFile.web'));
    jest.doMock('@/platform/notifications', () => ({
      registerForPushNotifications: async () => 'the push token of this phone',
      allowNotifications: async () => true,
      prepareMessageNotifications: async () => undefined,
      notifyOfMessage: async (notification: { title: string; body: string }) => {
        notifications.push(notification);
      },
    }));
    const modules = {
      auth: require('@/services/auth').auth as typeof import('@/services/auth').auth,
      unread: require('@/services/chat/unread')
        .unread as typeof import('@/services/chat/unread').unread,
      conversation:
        require('@/services/chat/conversation') as typeof import('@/services/chat/conversation'),
      notifier:
        require('@/services/chat/messageNotifier') as typeof import('@/services/chat/messageNotifier'),
      push: require('@/services/push') as typeof import('@/services/push'),
      chat: require('@/api/chat') as typeof import('@/api/chat'),
      api: require('@/api/backend').api as typeof import('@/api/backend').api,
    };
    const { chatSocket } = require('@/api/chatSocket') as typeof import('@/api/chatSocket');
    return { ...modules, chatSocket };
  };
  let app: ReturnType<typeof load> | undefined;
  // The callback runs synchronously, so app is set before the check below. The requires must
  // happen inside it: outside, a second phone would get the first one's account and socket.
  jest.isolateModules(() => {
    app = load();
  });
  if (!app) throw new Error('The modules did not load.');
  const { chatSocket } = app;
  const signIn = (name: string) => app?.auth.login(`${name}@example.com`, 'karibu2026');
  await signIn(login);

  return {
    ...app,
    notifications,
    signIn,
    /** Connects, and waits until the connection is ready. */
    async connect(): Promise<void> {
      await chatSocket.connect();
      await until(() => chatSocket.getState() === 'ready');
    },
  };
}

/** Only ends tests that hang. */
const PATIENCE_MS = 10 * 60_000;

/** Waits until `isDone` returns something true. */
export async function until(isDone: () => unknown): Promise<void> {
  const endsAt = Date.now() + PATIENCE_MS;
  // isDone must not be async: the promise it returned would count as true at once.
  while (!isDone()) {
    if (Date.now() > endsAt) throw new Error(`This never came true: ${isDone}`);
    await pause(10);
  }
}
