import { mayBeDone } from '../../../utils/failure';
import { AdminError } from '../calls';

/** Somebody else, or the clock, was faster. */
const MOVED_ON = ['wrong_state', 'cannot_cancel'];

/**
 * A decision whose answer was lost may have been taken, and one that came too late was about a
 * record that has changed: the record itself tells.
 */
export async function orRead<T>(decision: Promise<T>, read: () => void): Promise<T> {
  try {
    return await decision;
  } catch (error) {
    const isLate = error instanceof AdminError && MOVED_ON.includes(error.code);
    if (isLate || mayBeDone(error)) read();
    throw error;
  }
}
