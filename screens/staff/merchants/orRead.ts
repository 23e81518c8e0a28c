import { Unanswered } from '../../../utils/failure';

/** A decision whose answer was lost may have been taken: the record itself tells. */
export async function orRead<T>(decision: Promise<T>, read: () => void): Promise<T> {
  try {
    return await decision;
  } catch (error) {
    if (error instanceof Unanswered) read();
    throw error;
  }
}
