import type { IncomingMessage, OutgoingHttpHeaders, ServerResponse } from 'node:http';
import { gunzipSync } from 'node:zlib';
import { DAY } from './days';
import { tokenOf } from './http';
import { isPlain } from './plain';

/** How long a reply is kept, as the app can use a key again after days. */
const KEPT_MS = 7 * DAY;

/** The id by which a repeated call is recognised. */
export const callIdOf = ({ headers }: IncomingMessage) => headers['idempotency-key']?.toString();

interface Reply {
  status: number;
  headers: OutgoingHttpHeaders;
  body: unknown;
}

interface FirstCall {
  request: IncomingMessage;
  /** Undefined if nothing was done: a repeated call may then do it. */
  reply: Promise<Reply | undefined>;
}

/**
 * Browsers and phones automatically repeat a call when its connection closes without a reply. A
 * repeated call gets the first reply, waiting for it if needed, and does nothing else.
 */
export class Repeats {
  private readonly calls = new Map<string, FirstCall>();

  async once(
    request: IncomingMessage,
    response: ServerResponse,
    answer: () => Promise<void>,
  ): Promise<void> {
    const id = callIdOf(request);
    if (!id || isPlain()) return answer();
    const key = [id, tokenOf(request), request.method, request.url].join(' ');
    for (let firstCall = this.calls.get(key); firstCall; firstCall = this.calls.get(key)) {
      // The rest of an incomplete call will never arrive, so don't wait for it.
      if (!firstCall.request.complete) firstCall.request.destroy();
      const reply = await firstCall.reply;
      if (reply) {
        request.resume();
        send(reply, response);
        return;
      }
    }
    const reply = replyOf(request, response, answer).then((result) => {
      if (result) setTimeout(() => this.calls.delete(key), KEPT_MS).unref();
      else this.calls.delete(key);
      return result;
    });
    this.calls.set(key, { request, reply });
    await reply;
  }
}

/** Returns whether a reply is a refusal. The chat service refuses with an HTTP status. */
function isRefusal({ status, headers, body }: Reply): boolean {
  const isPacked = headers['content-encoding'] === 'gzip';
  const text = isPacked ? gunzipSync(body as Buffer).toString() : body;
  return status >= 400 || (typeof text === 'string' && /^.{0,100}"success":false/.test(text));
}

async function replyOf(
  request: IncomingMessage,
  response: ServerResponse,
  answer: () => Promise<void>,
): Promise<Reply | undefined> {
  let reply: Reply | undefined;
  const end: (body?: unknown) => ServerResponse = response.end.bind(response);
  response.end = (body?: unknown) => {
    reply = { status: response.statusCode, headers: response.getHeaders(), body };
    return end(body);
  };
  await answer();
  // A call that failed or was refused can be tried again: the member may have removed the reason.
  return request.complete && reply && !isRefusal(reply) ? reply : undefined;
}

function send({ status, headers, body }: Reply, response: ServerResponse): void {
  response.statusCode = status;
  for (const [name, value = ''] of Object.entries(headers)) response.setHeader(name, value);
  response.end(body);
}
