import type { IncomingMessage, OutgoingHttpHeaders, ServerResponse } from 'node:http';
import { gunzipSync } from 'node:zlib';
import { tokenOf } from './http';
import { isPlain } from './plain';

/** By then browsers, phones and members have given up. */
const KEPT_MS = 10 * 60_000;

/** By this a call is known when it comes again. */
export const idOf = ({ headers }: IncomingMessage) => headers['idempotency-key']?.toString();

interface Reply {
  status: number;
  headers: OutgoingHttpHeaders;
  body: unknown;
}

interface First {
  request: IncomingMessage;
  /** None when nothing was done: the next one may do it. */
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
    if (!id || isPlain()) return act();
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
      if (found) setTimeout(() => this.calls.delete(key), KEPT_MS).unref();
      else this.calls.delete(key);
      return found;
    });
    this.calls.set(key, { request, reply });
    await reply;
  }
}

/** The chat service refuses by its status. */
function isRefusal({ status, headers, body }: Reply): boolean {
  const isPacked = headers['content-encoding'] === 'gzip';
  const text = isPacked ? gunzipSync(body as Buffer).toString() : body;
  return status >= 400 || (typeof text === 'string' && /^.{0,100}"success":false/.test(text));
}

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
  // What failed or was refused is tried anew: members may have mended the reason.
  return request.complete && reply && !isRefusal(reply) ? reply : undefined;
}

function send({ status, headers, body }: Reply, response: ServerResponse): void {
  response.statusCode = status;
  for (const [name, value = ''] of Object.entries(headers)) response.setHeader(name, value);
  response.end(body);
}
