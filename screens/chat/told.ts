import { bvAlert } from '../../services/alert';
import { messageOf } from '../../utils/failure';

/** What came of a call, or none when it failed, which the member has been told then. */
export async function told<T>(failure: string, call: Promise<T>): Promise<{ reply: T } | null> {
  try {
    return { reply: await call };
  } catch (error) {
    bvAlert(failure, messageOf(error));
    return null;
  }
}
