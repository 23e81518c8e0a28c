import { location } from './location';

const mockPhone = { granted: true, questionCount: 0 };
jest.mock('expo-location', () => ({
  getForegroundPermissionsAsync: async () => ({ granted: mockPhone.granted }),
  requestForegroundPermissionsAsync: async () => {
    mockPhone.questionCount += 1;
    return { granted: true };
  },
}));

test.each([
  ['a list doesn’t ask members who allow their approximate position', true, false, 0],
  ['a list asks members who haven’t decided yet', false, false, 1],
  ['a position that is saved asks for the exact one', true, true, 1],
])('%s', async (_, isGranted, isExact, questions) => {
  Object.assign(mockPhone, { granted: isGranted, questionCount: 0 });
  expect(await location.requestAccess(isExact)).toBe(true);
  expect(mockPhone.questionCount).toBe(questions);
});
