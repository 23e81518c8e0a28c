/*
 * Tests `postFile` and `postForm` through React Native's real request and form classes, down to
 * the mocked native module. The tests play the native side: they read what `sendRequest` was
 * given, then emit the events that Android would send for that request. The clock is fake, so
 * minutes of silence pass at once.
 */
import { DeviceEventEmitter, NativeModules } from 'react-native';
import { postForm } from './formFile';
import { postFile } from './post';

// The positions of the arguments and the shape of the events below belong to the Android version.
jest.mock('react-native/Libraries/Network/RCTNetworking', () =>
  jest.requireActual('react-native/Libraries/Network/RCTNetworking.android'),
);
// React Native's own classes, as on the phone. Only the native module below them is missing.
Object.assign(globalThis, {
  XMLHttpRequest: jest.requireActual('react-native/Libraries/Network/XMLHttpRequest').default,
  FormData: jest.requireActual('react-native/Libraries/Network/FormData').default,
});

const { sendRequest, abortRequest } = jest.mocked(NativeModules.Networking);
/**
 * Hides the global `URL` class in these tests.
 */
const URL = 'https://backend.test/upload';

/** Returns the id of the last request, which Android's events contain. */
const lastId = (): number => sendRequest.mock.lastCall[2];
/**
 * The id comes first: `emit('didSendNetworkData', 3, 1_000)` sends `[id, 3, 1000]`. Requests
 * ignore events with another id.
 */
const emit = (event: string, ...data: unknown[]) =>
  DeviceEventEmitter.emit(event, [lastId(), ...data]);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('sends a file from the phone, with the cookies, and returns the reply', async () => {
  const answer = postFile(
    URL,
    { 'Content-Type': 'application/json' },
    { uri: 'file:///call.json' },
  );
  // The first gap is the request's id. A `limit` of 0 means no timeout for the whole request, as
  // `postFile` only measures silence.
  const [method, url, , headers, body, , , limit, hasCookies] = sendRequest.mock.lastCall;
  expect([method, url, headers, limit, hasCookies]).toEqual([
    'POST',
    URL,
    [['content-type', 'application/json']],
    0,
    true,
  ]);
  expect(body).toMatchObject({ uri: 'file:///call.json' });
  // An error status is still a reply, so the promise resolves and the caller can read the reason.
  emit('didReceiveNetworkResponse', 413, { 'Content-Type': 'application/json' }, URL);
  emit('didReceiveNetworkData', '{"error":7}');
  emit('didCompleteNetworkResponse', null);
  const response = await answer;
  expect([response.status, response.headers.get('content-type')]).toEqual([
    413,
    'application/json',
  ]);
  expect(await response.json()).toEqual({ error: 7 });
});

test('a slow connection may take as long as it needs, but a dead one is given up', async () => {
  const onEnd = jest.fn();
  const onProgress = jest.fn();
  postFile(URL, {}, { uri: 'file:///call.json' }, onProgress).catch(onEnd);
  // Nineteen minutes pass in all, but each event restarts the timer of two minutes before it runs
  // out.
  for (let minute = 1; minute < 20; minute++) {
    await jest.advanceTimersByTimeAsync(60_000);
    emit('didSendNetworkData', minute, 1_000);
  }
  // The last event reported 19 of 1,000, which is 1.9 percent and is rounded to 2.
  expect(onProgress).toHaveBeenLastCalledWith(2);
  expect(onEnd).not.toHaveBeenCalled();
  const id = lastId();
  // One second more than `SILENCE_MS`.
  await jest.advanceTimersByTimeAsync(121_000);
  expect(abortRequest).toHaveBeenCalledWith(id);
  expect(onEnd).toHaveBeenCalled();
});

test('a reply that is cut off does not count', async () => {
  const answer = postFile(URL, {}, { uri: 'file:///call.json' });
  emit('didReceiveNetworkResponse', 200, {}, URL);
  // A text in place of null means failure. `onload` doesn't run then, so `onloadend` rejects
  // despite the status 200.
  emit('didCompleteNetworkResponse', 'unexpected end of stream');
  await expect(answer).rejects.toThrow('No reply');
});

test('a form contains the file itself, always with a type', async () => {
  // `pickFile` leaves the type empty if the picker doesn't know it.
  const file = { uri: 'file:///a', fileName: "Mary's.odt", mimeType: '' };
  void postForm(URL, {}, { caption: 'Habari' }, file);
  const { formData } = sendRequest.mock.lastCall[4];
  expect(formData).toMatchObject([
    { string: 'Habari' },
    {
      uri: 'file:///a',
      headers: [
        ['content-disposition', `form-data; name="file"; filename="Mary's.odt"`],
        ['content-type', 'application/octet-stream'],
      ],
    },
  ]);
});
