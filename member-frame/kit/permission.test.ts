/*
 * Runs ensurePermission against faked get and request functions, and checks both the returned
 * answer and the number of alerts. Each row of the table pairs a first reading with the outcome of
 * a request, so the cases differ only in these two fakes.
 */
import { onAlert } from '@/services/alert';
import { ensurePermission } from './permission';

const TEXTS = { title: 'Photos', reason: 'To send a photo.' };
const granted = async () => ({ granted: true });
const refused = async () => ({ granted: false, canAskAgain: true });
const refusedForGood = async () => ({ granted: false, canAskAgain: false });
/**
 * As the request of a permission that is already granted, this proves that no prompt is made: the
 * error would turn the answer into a refusal.
 */
const broken = async () => {
  throw new Error('no such permission');
};

it.each([
  ['granted already', granted, broken, { granted: true, wasAsked: false }, 0],
  ['granted at the prompt', refused, granted, { granted: true, wasAsked: true }, 0],
  ['refused at the prompt', refused, refused, { granted: false, wasAsked: true }, 0],
  ['refused for good now', refused, refusedForGood, { granted: false, wasAsked: false }, 1],
  [
    'refused for good before',
    refusedForGood,
    refusedForGood,
    { granted: false, wasAsked: false },
    1,
  ],
  [
    'granted "only this time" before',
    refusedForGood,
    granted,
    { granted: true, wasAsked: true },
    0,
  ],
  ['unreadable', broken, granted, { granted: false, wasAsked: false }, 0],
])('a permission that is %s', async (_, get, request, answer, alerts) => {
  const listener = jest.fn();
  const stopListening = onAlert(listener);
  expect(await ensurePermission({ ...TEXTS, get, request })).toEqual(answer);
  // Stops before the count is checked, so a wrong count doesn't leave this listener behind for the
  // next row.
  stopListening();
  expect(listener).toHaveBeenCalledTimes(alerts);
});
