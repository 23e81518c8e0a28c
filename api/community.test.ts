import { Unanswered } from '../utils/failure';
import { api } from './backend';
import { ask, found, read } from './community';

const call = jest.spyOn(api, 'call');

it('fails in the words of the service, or else names what is missing', async () => {
  call.mockResolvedValueOnce({ success: false, error: { message: 'The event is full.' } });
  await expect(ask('event/4/rsvp', 'your RSVP')).rejects.toThrow('The event is full.');
  call.mockResolvedValueOnce({ success: false });
  await expect(ask('event/4/rsvp', 'your RSVP')).rejects.toThrow('Could not load your RSVP.');
  call.mockResolvedValueOnce(undefined);
  await expect(read('cities', 'cities')).rejects.toThrow('Could not load cities.');
});

it('takes no answer for a refusal: a gift may be on its way', async () => {
  for (const reply of [null, {}]) {
    call.mockResolvedValueOnce(reply);
    await expect(ask('gift/send', 'your gift')).rejects.toBeInstanceOf(Unanswered);
  }
});

it('takes half an answer for an empty list only where nothing hangs on it', async () => {
  call.mockResolvedValue({ success: true });
  await expect(read('cities', 'cities')).resolves.toEqual({});
  await expect(found(read('gifts', 'gifts'), 'gifts')).rejects.toThrow('Could not load gifts.');
});
