import { record, text } from '@/utils/json';

/** A request that a test sent. */
interface SentRequest {
  /** The full address, if it isn't the backend's. */
  path: string;
  body: Record<string, unknown>;
  headers: Record<string, string>;
}

interface Answer {
  result?: unknown;
  error?: unknown;
  status?: number;
  /** The reply's text, instead of the backend's JSON. */
  page?: string;
  file?: { bytes: Uint8Array; headers?: Record<string, string> };
}

type Answers = Record<string, Answer | ((request: SentRequest) => Answer | Promise<Answer>)>;

/** Replaces `fetch` in tests. Replies by path. Any other path has no connection. */
export function fakeFetch(answers: Answers): SentRequest[] {
  const requests: SentRequest[] = [];
  globalThis.fetch = (async (url: string, init: RequestInit) => {
    const request: SentRequest = {
      path: url.replace('https://backend.test/', '/'),
      body: init.body ? JSON.parse(text(init.body)) : {},
      headers: record(init.headers) as Record<string, string>,
    };
    requests.push(request);
    const answer = answers[request.path];
    // Android's message, which differs from the browser's.
    if (!answer) throw new Error('fetch failed: Unable to resolve host "backend.test"');
    return responseOf(typeof answer === 'function' ? await answer(request) : answer);
  }) as unknown as typeof fetch;
  return requests;
}

function responseOf({ status = 200, page, file, ...envelope }: Answer): Partial<Response> {
  const contentType = page === undefined ? 'application/json; charset=utf-8' : 'text/html';
  const headers: Record<string, string> = file?.headers ?? { 'content-type': contentType };
  return {
    status,
    ok: status >= 200 && status < 300,
    headers: { get: (name: string) => headers[name] ?? null } as Headers,
    json: async () => JSON.parse(page ?? JSON.stringify(envelope)),
    text: async () => page ?? JSON.stringify(envelope),
    arrayBuffer: async () => (file?.bytes ?? new Uint8Array()).slice().buffer,
  };
}

/** A reply that arrives when the test calls `answer`. */
export function pendingReply<T>() {
  let answer: (value: T) => void = () => undefined;
  const promise = new Promise<T>((resolve) => {
    answer = resolve;
  });
  return { promise, answer };
}
