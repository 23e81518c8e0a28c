import { showFailure } from '@/member-frame/kit/showFailure';

/** Returns the reply to a call. If the call failed, tells the member and returns `null`. */
export async function orShowFailure<T>(
  failure: string,
  call: Promise<T>,
): Promise<{ reply: T } | null> {
  try {
    return { reply: await call };
  } catch (error) {
    showFailure(failure, error);
    return null;
  }
}
