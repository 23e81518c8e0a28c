import { mayBeDone } from '@/utils/failure';
import { type Reply, requireReply } from '@/utils/reply';

/**
 * Returns the reply to a change of the agents. A refusal throws the server's message, and any other
 * error throws `failure`, unless the change may have been made.
 */
export async function requireChange(
  response: Promise<Reply | null>,
  failure: string,
): Promise<Reply> {
  const reply = await response.catch((error: unknown) => {
    throw mayBeDone(error) ? error : new Error(failure);
  });
  return requireReply(reply);
}
