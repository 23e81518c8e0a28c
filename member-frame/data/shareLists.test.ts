/*
 * Checks the share lists against a mocked `api.read`: which params are sent, which rows remain,
 * and which message an error has. By default the reply is empty and the position is denied, so a
 * test sets only what it needs to differ.
 */
import { api } from '@/api/backend';
import * as location from '@/member-frame/kit/location';
import { listCourses, listJobs, listPlaces, listSocials } from './shareLists';

const read = jest.spyOn(api, 'read');
const getCoords = jest.spyOn(location, 'getCoords');

beforeEach(() => {
  read.mockReset().mockResolvedValue({});
  getCoords.mockReset().mockResolvedValue({ status: 'denied' });
});

const refusal = { success: false, error: { message: 'Closed today.' } };

// Socials pass on the server's own message if there is one. Courses are read another way and
// replace it with a general one.
test.each([
  [listSocials, { success: true, data: {} }, 'Could not load our channels.'],
  [listSocials, refusal, 'Closed today.'],
  [listSocials, { success: false }, 'Could not load our channels.'],
  [listCourses, refusal, 'Could not load courses.'],
])('%p with the reply %j fails with a message for members', async (list, reply, message) => {
  read.mockResolvedValue(reply);
  await expect(list()).rejects.toThrow(message);
});

test('never requests more than 30 rows', async () => {
  read.mockResolvedValue({ success: true, data: { jobs: [{ id: 1 }] } });
  await expect(listJobs({ q: 'a', limit: 50 })).resolves.toMatchObject([{ id: 1, openings: 0 }]);
  // The caller's 50 is overwritten with 30, while `q` is passed on unchanged.
  expect(read).toHaveBeenCalledWith('/api/v1/community/jobs', { q: 'a', limit: 30 });
});

test('courses are searched on the phone', async () => {
  const courses = [
    { id: 1, name: 'Listening', part: 'consult' },
    { id: 2, name: 'Stock', topic: 'Listening to figures' },
  ];
  read.mockResolvedValue({ courses });
  const findIds = async (filters: object) => (await listCourses(filters)).map(({ id }) => id);
  expect(await findIds({ part: 'Consult' })).toEqual([1]);
  // The search ignores case and covers several fields: course 1 matches by its name, course 2 by
  // its topic.
  expect(await findIds({ part: 'all', q: 'LISTEN' })).toEqual([1, 2]);
});

test('places have an address, and only “nearby” asks for the member’s position', async () => {
  const shops = [
    { id: 1, address_text: ' ' },
    { id: 2, address_text: 'Online', is_online_only: true },
    { id: 3, address_text: 'Moi Avenue', distance_km: '2' },
  ];
  read.mockResolvedValue({ success: true, merchants: shops });
  const places = await listPlaces({ scope: 'merchants' });
  // Shop 1 has a blank address and shop 2 is online only, so both are left out. The distance of
  // shop 3 is text, not a number, and becomes `null`.
  expect(places).toMatchObject([{ id: 3, distanceKm: null }]);
  expect(getCoords).not.toHaveBeenCalled();

  const lastParams = () => read.mock.lastCall?.[1];
  await listPlaces();
  expect(lastParams()).toEqual({ mode: 'browse', q: '', limit: 30 });
  getCoords.mockResolvedValue({ status: 'ok', coords: { lat: -1, lng: 36 } });
  await listPlaces({ q: 'tea' });
  expect(lastParams()).toEqual({ mode: 'nearby', lat: -1, lng: 36, q: 'tea', limit: 30 });
});
