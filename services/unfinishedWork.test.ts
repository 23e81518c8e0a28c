import * as oneTab from '@/platform/oneTab';
import { storage } from '@/platform/storage';
import { pause } from '@/utils/pause';
import { toBubble } from './chat/threadMessage';

const stored = new Map<string, string>();
jest.mock('@/platform/storage', () => ({ storage: { get: jest.fn(), set: jest.fn() } }));
jest.mocked(storage.get).mockImplementation(async (key) => stored.get(key) ?? null);
jest.mocked(storage.set).mockImplementation(async (key, value) => void stored.set(key, value));

type Run = typeof import('./unfinishedWork') &
  typeof import('./chat/unsent') &
  typeof import('@/utils/time');

/** Starts the app again. */
function startApp(platform: object = oneTab): Run {
  let modules: Run | undefined;
  jest.isolateModules(() => {
    jest.doMock('@/platform/storage', () => ({ storage }));
    jest.doMock('@/platform/oneTab', () => platform);
    modules = {
      ...require('./unfinishedWork'),
      ...require('./chat/unsent'),
      ...require('@/utils/time'),
    };
  });
  return modules as Run;
}

/** Each browser tab runs its own copy of the app. */
const openTab = () => startApp().unfinishedWork;

test('shows a request without a reply to all tabs until one gets the reply', async () => {
  const [first, second] = [openTab(), openTab()];
  await Promise.all([first.read(), second.read()]);
  await Promise.all([
    first.keep('11 transfer', 'dt_1'),
    second.keep('11 redemption', 'rd_1'),
    second.read(),
  ]);
  expect(second.store.get()).toEqual({ '11 transfer': 'dt_1', '11 redemption': 'rd_1' });

  await second.keep('11 transfer', undefined);
  await first.read();
  expect(first.store.get()).toEqual({ '11 redemption': 'rd_1' });
});

test('keeps an entry in memory if the phone is full, and stores it once there is room', async () => {
  const first = openTab();
  const full = new Error('Full');
  jest.mocked(storage.set).mockRejectedValueOnce(full).mockRejectedValueOnce(full);
  await first.keep('11 transfer', 'dt_2');
  expect(first.store.get()).toMatchObject({ '11 transfer': 'dt_2' });
  // There is room for a shorter one.
  await first.keep('11 redemption', 'rd_2');
  const next = openTab();
  await next.read();
  expect(next.store.get()).toMatchObject({ '11 redemption': 'rd_2' });

  // The next page that opens reads all entries.
  await first.read();
  await next.read();
  expect(next.store.get()).toMatchObject({ '11 transfer': 'dt_2', '11 redemption': 'rd_2' });
});

test('loses no entry in a browser without locks if two are stored at the same time', async () => {
  Object.defineProperty(globalThis, 'navigator', { value: {}, configurable: true });
  const { unfinishedWork } = startApp(jest.requireActual('@/platform/oneTab.web'));
  let second: Promise<void> | undefined;
  jest.mocked(storage.set).mockImplementationOnce(async (key, value) => {
    second = unfinishedWork.keep('11 redemption', 'rd_4');
    await pause(0);
    stored.set(key, value);
  });
  await unfinishedWork.keep('11 transfer', 'dt_4');
  await second;
  const next = openTab();
  await next.read();
  expect(next.store.get()).toMatchObject({ '11 transfer': 'dt_4', '11 redemption': 'rd_4' });
});

test('stores only the newest text if the member types faster than the phone can store', async () => {
  const first = openTab();
  jest.mocked(storage.set).mockClear();
  await Promise.all(['H', 'Ha', 'Hab', 'Habari'].map((typed) => first.keep('11 draft', typed)));
  expect(storage.set).toHaveBeenCalledTimes(1);
  const next = openTab();
  await next.read();
  expect(next.store.get()).toMatchObject({ '11 draft': 'Habari' });
});

test('does not lose stored entries if a new one is too long for the phone to read again', async () => {
  const first = openTab();
  await first.keep('11 transfer', 'dt_3');
  await first.keep('11 draft', 'x'.repeat(2_000_000));
  const next = openTab();
  await next.read();
  expect(next.store.get()).toMatchObject({ '11 transfer': 'dt_3' });
  expect(JSON.stringify([...stored]).length).toBeLessThan(1_000_000);
});

test('deletes old requests', async () => {
  const { unfinishedWork, setServerTime } = startApp();
  setServerTime(new Date().toUTCString(), 0);
  const request = { key: 'k', before: [1, 2], at: Date.now() - 3_600_000 };
  await unfinishedWork.keep('11 gift in 4001', request);
  await unfinishedWork.keep('11 gift in 4002', { ...request, asked: ['Cake'] });
  await unfinishedWork.keep('11 gift in 4003', { ...request, at: Date.now() });
  await unfinishedWork.keep('11 gift in 4004', {
    ...request,
    asked: ['Cake'],
    at: Date.now() - 8 * 86_400_000,
  });
  await unfinishedWork.keep('11 gift in 4005', undefined);
  await unfinishedWork.read();
  const names = Object.keys(unfinishedWork.store.get()).filter((name) => name.includes('gift'));
  expect(names).toEqual(['11 gift in 4002', '11 gift in 4003']);
});

test('keeps requests without a reply if the clock of the phone is ten days ahead', async () => {
  const realTime = Date.now();
  jest.spyOn(Date, 'now').mockReturnValue(realTime + 10 * 86_400_000);
  const { unfinishedWork, setServerTime } = startApp();
  await unfinishedWork.keep('11 stake', { asked: [50], key: 'k', before: [], at: realTime });
  for (const receiveTime of [() => {}, () => setServerTime(new Date(realTime).toUTCString(), 0)]) {
    receiveTime();
    await unfinishedWork.keep('11 draft', 'Habari');
    const next = openTab();
    await next.read();
    expect(next.store.get()).toHaveProperty(['11 stake']);
  }
  jest.restoreAllMocks();
});

test('keeps an unsent text after Android has ended the app, until it is sent', async () => {
  const text = toBubble({ id: -1, clientMessageId: 'c_1', body: 'Niko njiani' }, 11, 0);
  const restartApp = async () => {
    const app = startApp();
    await app.unfinishedWork.read();
    return { app, unsent: app.unsentMessages('4001') };
  };
  const { app } = await restartApp();
  app.keepUnsent('4001', [], [text]);
  await app.unfinishedWork.read();

  const later = await restartApp();
  expect(later.unsent).toMatchObject([{ text: 'Niko njiani', failed: true }]);
  expect(later.app.unsentMessages('4002')).toEqual([]);
  later.app.keepUnsent('4001', later.unsent, [{ ...text, id: 6010 }]);
  await later.app.unfinishedWork.read();
  expect((await restartApp()).unsent).toEqual([]);
});

test('keeps no text that one tab has sent when another tab sends the next one', async () => {
  const createdAt = new Date().toISOString();
  const texts = [-2, -1].map((id) => toBubble({ id, body: `${id}`, createdAt }, 11, 0));
  const [first, second] = [startApp(), startApp()];
  first.keepUnsent('4001', [], texts);
  await first.unfinishedWork.read();
  await second.unfinishedWork.read();
  const unsent = second.unsentMessages('4001');
  second.keepUnsent('4001', [], unsent);
  await second.unfinishedWork.read();

  first.keepUnsent('4001', texts, texts.slice(1));
  await first.unfinishedWork.read();
  // The other tab doesn't know that yet.
  const sending = unsent.map((text) => ({ ...text, failed: false }));
  second.keepUnsent('4001', unsent, sending);
  const next = sending.map((text) => (text.id === -1 ? { ...text, mayFollow: 6010 } : text));
  second.keepUnsent('4001', sending, next);
  await second.unfinishedWork.read();
  expect(second.unsentMessages('4001')).toMatchObject([{ id: -1, mayFollow: 6010 }]);
});
