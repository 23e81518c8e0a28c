import { api } from './backend';
import { community, placeOf, srcOf, urlOf } from './community';

const call = jest.spyOn(api, 'call');

it('fails in the words of the service, or else names what is missing', async () => {
  call.mockResolvedValueOnce({ success: false, error: { message: 'The event is full.' } });
  await expect(community.rsvpEvent(4, 'going')).rejects.toThrow('The event is full.');
  call.mockResolvedValueOnce({ success: false });
  await expect(community.rsvpEvent(4, 'going')).rejects.toThrow('Could not load your RSVP.');
  call.mockResolvedValueOnce(undefined);
  await expect(community.listCities()).rejects.toThrow('Could not load cities.');
});

it('lets no id leave its place in the path', async () => {
  call.mockClear();
  await expect(community.getMember('..')).rejects.toThrow();
  expect(call).not.toHaveBeenCalled();
});

it.each([
  [{ venue: ' KICC ', city: 'Nairobi' }, 'KICC, Nairobi'],
  [{ venue: 'Nairobi', city: 'Nairobi ' }, 'Nairobi'],
  [{ venue: 'KICC', city: null }, 'KICC'],
  [{}, ''],
])('names the place of %j', (event, place) => expect(placeOf(event)).toBe(place));

it.each(['media/kicc.jpg', '/media/kicc.jpg', 'https://backend.test/media/kicc.jpg'])(
  'finds the picture %s',
  (path) => {
    expect(srcOf(path)).toEqual({ uri: 'https://backend.test/media/kicc.jpg' });
    expect(urlOf(path)).toBe('https://backend.test/media/kicc.jpg');
  },
);
