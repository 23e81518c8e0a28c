/*
 * Checks that `Gifts` forgets its remembered ids after a failed request, but keeps them after a
 * successful one.
 */
import * as giftCalls from '@/member-frame/data/gifts';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { Gifts } from './gifts';

test('asks for the status of a gift again if the last request failed', async () => {
  const state = { sendId: 5, canClaim: true } as giftCalls.GiftSend;
  const ask = jest
    .spyOn(giftCalls, 'getGiftStates')
    .mockRejectedValueOnce(new Error('Connection lost'))
    .mockResolvedValue([state]);
  const gifts = new Gifts();
  const messages = [{ gift: { sendId: 5 } } as ThreadMessage];
  await gifts.loadStates(messages);
  expect(gifts.get()).toEqual({});
  // The first round asks again and succeeds. The second has the same ids and is skipped, which
  // makes two requests in total.
  for (const _ of ['line is back', 'new text']) await gifts.loadStates(messages);
  expect(gifts.get()).toEqual({ 5: { giftState: state } });
  expect(ask).toHaveBeenCalledTimes(2);
});
