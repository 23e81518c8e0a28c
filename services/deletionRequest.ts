import { account } from '@/api/account';
import { number } from '@/utils/json';
import { readStored, writeStored } from './stored';

const KEY = 'deletion_request';
const HOUR = 3_600_000;

/**
 * Stored while nobody knows whether the server has deleted the member's account, as the phone may
 * end the app before there is a reply.
 */
export const deletionRequest = {
  keep: () => writeStored(KEY, { uid: account.uid(), at: Date.now() }),
  /**
   * Returns whose account may have been deleted. A session that ends more than an hour after the
   * request has expired for another reason.
   */
  async read(): Promise<number | undefined> {
    const { uid, at } = await readStored(KEY);
    return Date.now() - number(at) < HOUR ? number(uid) : undefined;
  },
  drop: () => writeStored(KEY, undefined),
};
