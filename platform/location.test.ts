/*
 * Counts how often `requestAccess` shows the permission question, with `expo-location` replaced by
 * functions that read the shared `mockPhone` at each call.
 */
import type { location as Location } from './location';

const mockPhone = { granted: true, answer: true, questionCount: 0 };
jest.mock('expo-location', () => ({
  getForegroundPermissionsAsync: async () => ({ granted: mockPhone.granted }),
  requestForegroundPermissionsAsync: async () => {
    mockPhone.questionCount += 1;
    return { granted: mockPhone.answer };
  },
}));

let location: typeof Location;
beforeEach(() => {
  // Each test is a new run of the app.
  jest.isolateModules(() => {
    // Loading the module again resets its `hasAsked`. Otherwise, a question in one test would
    // silence the next.
    ({ location } = require('./location'));
  });
});

test.each([
  ['a list doesn’t ask members who allow their approximate position', true, false, 0],
  ['a list asks members who haven’t decided yet', false, false, 1],
  ['a position that is saved asks for the exact one', true, true, 1],
])('%s', async (_, isGranted, isExact, questions) => {
  // `answer` keeps its initial true here, so these cases have to run before the test that sets it
  // to false.
  Object.assign(mockPhone, { granted: isGranted, questionCount: 0 });
  expect(await location.requestAccess(isExact)).toBe(true);
  expect(mockPhone.questionCount).toBe(questions);
});

test('lists ask only once after a refusal, and a position that is saved asks again', async () => {
  Object.assign(mockPhone, { granted: false, answer: false, questionCount: 0 });
  expect(await location.requestAccess(false)).toBe(false);
  expect(await location.requestAccess(false)).toBe(false);
  expect(mockPhone.questionCount).toBe(1);
  expect(await location.requestAccess(true)).toBe(false);
  // An exact request ignores `hasAsked`, so the count rises from 1 to 2.
  expect(mockPhone.questionCount).toBe(2);
  // The member has allowed it in the phone's settings.
  mockPhone.granted = true;
  // The current permission is read before `hasAsked` counts, so the earlier refusal doesn't
  // matter.
  expect(await location.requestAccess(false)).toBe(true);
});
