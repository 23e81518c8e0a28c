import type { IncomingMessage, OutgoingHttpHeaders, ServerResponse } from 'node:http';
import { tokenOf } from './http';

/** By then browsers, phones and members have given up. */
const KEPT_MS = 10 * 60_000;
/** Members ask again under the same id, once they have mended why they were refused. */
const REFUSAL_KEPT_MS = 5_000;

/** By this a call is known when it comes again. */
export const idOf = ({ headers }: IncomingMessage) => headers['idempotency-key']?.toString();

interface Reply {
  status: number;
  headers: OutgoingHttpHeaders;
  body: unknown;
}

interface First {
  request: IncomingMessage;
  /** None when the call never arrived whole, so that nothing was done. */
  reply: Promise<Reply | undefined>;
}

/**
 * Browsers and phones send a call again by themselves when its line closes without a reply. A call
 * that comes again gets the first reply, also while that is still on its way, and does nothing.
 */
export class Repeats {
  private readonly calls = new Map<string, First>();

  async once(
    request: IncomingMessage,
    response: ServerResponse,
    act: () => Promise<void>,
  ): Promise<void> {
    const id = idOf(request);
    if (!id) return act();
    const key = [id, tokenOf(request), request.method, request.url].join(' ');
    for (let first = this.calls.get(key); first; first = this.calls.get(key)) {
      // Its rest will never come, and nobody should wait for it.
      if (!first.request.complete) first.request.destroy();
      const reply = await first.reply;
      if (reply) {
        request.resume();
        send(reply, response);
        return;
      }
    }
    const reply = noted(request, response, act).then((found) => {
      const ms = found && isRefusal(found) ? REFUSAL_KEPT_MS : KEPT_MS;
      if (found) setTimeout(() => this.calls.delete(key), ms).unref();
      else this.calls.delete(key);
      return found;
    });
    this.calls.set(key, { request, reply });
    await reply;
  }
}

const isRefusal = ({ body }: Reply): boolean =>
  typeof body === 'string' && body.slice(0, 100).includes('"success":false');

async function noted(
  request: IncomingMessage,
  response: ServerResponse,
  act: () => Promise<void>,
): Promise<Reply | undefined> {
  let reply: Reply | undefined;
  const end: (body?: unknown) => ServerResponse = response.end.bind(response);
  response.end = (body?: unknown) => {
    reply = { status: response.statusCode, headers: response.getHeaders(), body };
    return end(body);
  };
  await act();
  // What failed here is tried anew.
  return request.complete && response.statusCode < 500 ? reply : undefined;
}

function send({ status, headers, body }: Reply, response: ServerResponse): void {
  response.statusCode = status;
  for (const [name, value = ''] of Object.entries(headers)) response.setHeader(name, value);
  response.end(body);
}
