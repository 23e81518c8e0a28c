interface Link {
  /** Without the host and the leading "/". */
  path: string;
  /** The value is `undefined` if a name appears twice. */
  query: Readonly<Record<string, string | undefined>>;
}

/** Reads the path and the query of any link. */
export function parseLink(url: string): Link {
  const [, scheme = '', address = ''] = /^([a-z][a-z\d+.-]*):\/\/([^#]*)/i.exec(url) ?? [];
  const [hostAndPath, query] = splitAt(address, '?');
  // The app's own links have no host: the path follows the scheme.
  const path = /^https?$/i.test(scheme) ? splitAt(hostAndPath, '/')[1] : hostAndPath;
  return { path: path.replace(/^\/+/, ''), query: readQuery(query) };
}

export function readQuery(query: string): Link['query'] {
  const values = new Map<string, string | undefined>();
  for (const part of query.split('&')) {
    const [name, value] = splitAt(part.replaceAll('+', ' '), '=').map(decode);
    if (name) values.set(name, values.has(name) ? undefined : value);
  }
  return Object.fromEntries(values);
}

const TEXT_PARAMS = ['token', 'categoryCode', 'tierCode', 'conversationId'];
const ID_PARAMS = [
  'id',
  'orderId',
  'itemId',
  'teamId',
  'quizId',
  'configId',
  'poolId',
  'pollId',
  'tournamentId',
  'battleId',
  'squadId',
  'taskId',
  'threadId',
  'certificationId',
  'merchantId',
];

/** Returns what a notification's address is about, such as `{ orderId: 7 }`. */
export function subjectOf(query: Link['query']): object | undefined {
  const textParam = TEXT_PARAMS.find((one) => query[one]);
  if (textParam) return { [textParam]: query[textParam] };
  const idParam = ID_PARAMS.find((one) => /^[1-9]\d*$/.test(query[one] ?? ''));
  return idParam ? { [idParam]: Number(query[idParam]) } : undefined;
}

/** Splits a text at the first `separator`. */
export function splitAt(text: string, separator: string): [string, string] {
  const index = text.indexOf(separator);
  return index < 0 ? [text, ''] : [text.slice(0, index), text.slice(index + 1)];
}

/** Decodes percent-encoding. Returns an invalid text unchanged. */
export function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
