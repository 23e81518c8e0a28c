/*
 * Checks how venue and city are joined, including stray spaces, repeated names and missing parts,
 * and that an unusable id is rejected before a request is sent.
 */
import { api } from '@/api/backend';
import { placeOf, toEvent } from './events';
import { getMember } from './people';

it.each([
  [{ venue: ' KICC ', city: 'Nairobi' }, 'KICC, Nairobi'],
  [{ venue: 'Nairobi', city: 'Nairobi ' }, 'Nairobi'],
  [{ venue: 'KICC' }, 'KICC'],
  [{}, ''],
])('returns the place of %j', (event, place) => expect(placeOf(toEvent(event))).toBe(place));

it('sends no request if an id would change the path', async () => {
  const call = jest.spyOn(api, 'call');
  await expect(getMember('..')).rejects.toThrow();
  expect(call).not.toHaveBeenCalled();
});
