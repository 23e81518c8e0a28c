import { tellFailure } from '../../member-frame/kit/tellFailure';

/** Returns the reply to a call. If the call failed, tells the member and returns `null`. */
export async function orTell<T>(failure: string, call: Promise<T>): Promise<{ reply: T } | null> {
  try {
    return { reply: await call };
  } catch (error) {
    tellFailure(failure, error);
    return null;
  }
}
