import { tellFailure } from '../../member-frame/kit/tellFailure';

/** What came of a call, or none when it failed, which the member has been told then. */
export async function orTell<T>(failure: string, call: Promise<T>): Promise<{ reply: T } | null> {
  try {
    return { reply: await call };
  } catch (error) {
    tellFailure(failure, error);
    return null;
  }
}
