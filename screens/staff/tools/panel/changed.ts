import { mayBeDone } from '../../../../utils/failure';
import { answered, type Reply } from '../../../../utils/reply';

/**
 * The answer to a change of the agents. A refusal keeps the server's words; a call that fails has
 * those of the page. The list is read again also when the answer was lost, since it shows whether
 * the change was made.
 */
export async function changed(
  asked: Promise<Reply | null>,
  failure: string,
  onChange: () => void,
): Promise<Reply> {
  const reply = await asked.catch((error: unknown) => {
    if (mayBeDone(error)) onChange();
    throw new Error(failure);
  });
  const answer = answered(reply);
  onChange();
  return answer;
}
