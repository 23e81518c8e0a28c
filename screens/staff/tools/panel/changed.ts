import { mayBeDone } from '../../../../utils/failure';
import { answered, type Reply } from '../../../../utils/reply';

/**
 * The answer to a change of the agents. A refusal keeps the server's words; a call that fails has
 * those of the page, unless the change may be made all the same.
 */
export async function changed(asked: Promise<Reply | null>, failure: string): Promise<Reply> {
  const reply = await asked.catch((error: unknown) => {
    throw mayBeDone(error) ? error : new Error(failure);
  });
  return answered(reply);
}
