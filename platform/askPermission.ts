import type { DeviceAccess } from './types';

type Check = () => Promise<DeviceAccess>;

/**
 * Asks the member for a permission. If they close the question without an answer, the packages
 * report that Android won't ask again, although it will. This only believes that if it was so
 * before the question.
 */
export async function askPermission(get: Check, request: Check): Promise<DeviceAccess> {
  const { canAskAgain: couldAsk } = await get();
  const { granted, canAskAgain } = await request();
  return { granted, canAskAgain: canAskAgain || couldAsk };
}
