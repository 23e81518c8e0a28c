import type { DeviceAccess } from './types';

type Check = () => Promise<DeviceAccess>;

/**
 * Asks the member for a permission. Since Android 11, the packages report a question that was closed
 * without an answer as a final refusal, so a refusal is only final if it already was before the
 * question.
 */
export async function askPermission(get: Check, request: Check): Promise<DeviceAccess> {
  const { canAskAgain: couldAsk } = await get();
  const { granted, canAskAgain } = await request();
  return { granted, canAskAgain: canAskAgain || couldAsk };
}
