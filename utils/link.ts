interface Link {
  /** Without the host and the leading "/". */
  path: string;
  /** A name that stands twice has no single value, and so none at all. */
  query: Readonly<Record<string, string | undefined>>;
}

/** Reads an opened link, whatever it holds. */
export function parseLink(url: string): Link {
  const [, scheme = '', rest = ''] = /^([a-z][a-z\d+.-]*):\/\/([^#]*)/i.exec(url) ?? [];
  const [place, query] = halves(rest, '?');
  // The app's own links name no host: their path begins at once.
  const path = /^https?$/i.test(scheme) ? halves(place, '/')[1] : place;
  return { path: path.replace(/^\/+/, ''), query: readQuery(query) };
}

export function readQuery(query: string): Link['query'] {
  const found = new Map<string, string | undefined>();
  for (const part of query.split('&')) {
    const [name, value] = halves(part.replaceAll('+', ' '), '=').map(decoded);
    if (name) found.set(name, found.has(name) ? undefined : value);
  }
  return Object.fromEntries(found);
}

const NAMES = ['token', 'categoryCode', 'tierCode', 'conversationId'];
const IDS = [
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

/** What the address of a notification names besides its page, such as a friend's quiz or an order. */
export function namedIn(query: Link['query']): object | undefined {
  const name = NAMES.find((known) => query[known]);
  if (name) return { [name]: query[name] };
  const id = IDS.find((known) => /^[1-9]\d*$/.test(query[known] ?? ''));
  return id ? { [id]: Number(query[id]) } : undefined;
}

/** What stands before the first mark and after it. */
export function halves(text: string, mark: string): [string, string] {
  const at = text.indexOf(mark);
  return at < 0 ? [text, ''] : [text.slice(0, at), text.slice(at + 1)];
}

/** Undoes percent signs; a text that has them wrong stays as it is. */
export function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
