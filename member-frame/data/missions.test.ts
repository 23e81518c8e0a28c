/*
 * Checks what the mission functions pass to `api.call` and how they treat unusable ids and
 * replies. Only that one method is spied on, so building the path, reading the reply and wording
 * the error run as real code.
 */
import { api } from '@/api/backend';
import { contribute, getMission, listMissions, pollContribution, releaseMission } from './missions';

const call = jest.spyOn(api, 'call');
const OPTIONS = { isQuick: true, isRepeatable: true };

beforeEach(() => call.mockReset());

// `pathOf` throws before a request is made, and because the three functions are async, the throw
// arrives as a rejection. Here 1.5 isn't an integer, and '0' and -3 aren't positive.
test.each(['5/release', '', '0', -3, 1.5, undefined as unknown as number])(
  'sends no request for the mission id %j',
  async (id) => {
    await expect(getMission(id)).rejects.toThrow('Could not load that mission.');
    await expect(contribute(id, {})).rejects.toThrow('Could not load that contribution.');
    await expect(releaseMission(id)).rejects.toThrow('Could not load that mission.');
    expect(call).not.toHaveBeenCalled();
  },
);

// `contribute` sets `acknowledged` after spreading the fields, so the caller's `false` loses.
// `pollContribution` doesn't require a number; it encodes the slash instead.
test('a contribution confirms that the statements were read, and its id can’t change the path', async () => {
  call.mockResolvedValue({ success: true, data: { contributionId: 'C9', state: 'pending' } });
  await contribute('7', { amount_kes: 50, acknowledged: false });
  await pollContribution('../7');
  expect(call.mock.calls).toEqual([
    ['/api/v1/community/mission/7/contribute', { amount_kes: 50, acknowledged: true }],
    ['/api/v1/community/mission/contribution/..%2F7', undefined, OPTIONS],
  ]);
});

test('a reply without a mission is a failure, except after a payout', async () => {
  call.mockResolvedValue({ success: true });
  await expect(getMission(7)).rejects.toThrow('Could not load that mission.');
  await expect(releaseMission(7)).resolves.toBeUndefined();
  await expect(listMissions({ q: 'roof' })).resolves.toEqual([]);
  expect(call).toHaveBeenLastCalledWith(expect.anything(), { scope: 'mine', q: 'roof' }, OPTIONS);
});
