import { account } from '../api/account';
import { readStored, writeStored } from './stored';

const KEY = 'deletion_request';

/**
 * Stored while nobody knows whether the server has deleted the member's account, as the phone may
 * end the app before there is a reply.
 */
export const deletionRequest = {
  keep: () => writeStored(KEY, { uid: account.uid() }),
  read: () => readStored(KEY),
  drop: () => writeStored(KEY, undefined),
};
