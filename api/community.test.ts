/*
 * Checks how replies of the community service turn into data or errors, with replies queued on
 * `api.call` so that no request goes out.
 */
import { Unconfirmed } from '@/utils/failure';
import { api } from './backend';
import { callCommunity, readCommunity, requireData } from './community';

/**
 * `api.read` sends through `this.call`, so this one spy also supplies the replies for
 * `readCommunity`.
 */
const call = jest.spyOn(api, 'call');

it('throws the message of the service, or one that names what is missing', async () => {
  call.mockResolvedValueOnce({ success: false, error: { message: 'The event is full.' } });
  await expect(callCommunity('event/4/rsvp', 'your RSVP')).rejects.toThrow('The event is full.');
  call.mockResolvedValueOnce({ success: false });
  await expect(callCommunity('event/4/rsvp', 'your RSVP')).rejects.toThrow(
    'Could not load your RSVP.',
  );
  call.mockResolvedValueOnce(undefined);
  await expect(readCommunity('cities', 'cities')).rejects.toThrow('Could not load cities.');
});

it('does not treat a lost reply as a refusal, as the gift may have been sent', async () => {
  for (const reply of [null, {}]) {
    call.mockResolvedValueOnce(reply);
    await expect(callCommunity('gift/send', 'your gift')).rejects.toBeInstanceOf(Unconfirmed);
  }
});

it('treats an incomplete reply as an empty list only if that does no harm', async () => {
  // Not the `Once` variant, as both reads below need this reply. Without `data`, `readCommunity`
  // resolves to `{}`, which `requireData` rejects because it has no keys.
  call.mockResolvedValue({ success: true });
  await expect(readCommunity('cities', 'cities')).resolves.toEqual({});
  await expect(requireData(readCommunity('gifts', 'gifts'), 'gifts')).rejects.toThrow(
    'Could not load gifts.',
  );
});
