import type { Wire } from '@/utils/json';
import { extraFields } from './plain';
import { type MemberCall, member, Refusal, type RpcRoute } from './routes';

/**
 * Makes a route of the community service. Its replies have the result in `data`, or the text for
 * the member in `error.message`.
 */
export function community(run: (call: MemberCall, params: Wire) => unknown): RpcRoute {
  return member((call, params) => {
    try {
      const data = run(call, params);
      return data instanceof Promise ? data.then(successReply, refusalReply) : successReply(data);
    } catch (error) {
      return refusalReply(error);
    }
  });
}

const successReply = (data: unknown) => ({ success: true, data });

function refusalReply(error: unknown) {
  if (!(error instanceof Refusal)) throw error;
  const message = error.message || 'That could not be done.';
  return { success: false, error: { ...extraFields({ code: error.code }), message } };
}
