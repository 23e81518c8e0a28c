/** The browser's database holds them, since the address of a file ends with its page. */

const FILES = 'files';

/** A page frees them when it closes; until then a file has one address. */
const shown = new Map<string, string>();

const ended = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((done, failed) => {
    request.onsuccess = () => done(request.result);
    request.onerror = () => failed(request.error);
  });

async function files(mode: IDBTransactionMode): Promise<IDBObjectStore> {
  const opening = indexedDB.open('kept', 1);
  opening.onupgradeneeded = () => opening.result.createObjectStore(FILES);
  return (await ended(opening)).transaction(FILES, mode).objectStore(FILES);
}

export const newFile = async (name: string): Promise<string> => name;

export async function keepFile(uri: string, name: string): Promise<string> {
  const file = await (await fetch(uri)).blob();
  // Else the browser may clear it when the phone is full.
  if (navigator.storage) void navigator.storage.persist().catch(() => undefined);
  await ended((await files('readwrite')).put(file, name));
  shown.set(name, uri);
  return uri;
}

/** The pieces of a file, by their places. */
const piecesOf = (name: string) => IDBKeyRange.bound([name], [name, []]);

/** Adds a piece to a file that is still being made. */
export async function growFile(name: string, piece: Blob, place: number): Promise<void> {
  await ended((await files('readwrite')).put(piece, [name, place]));
}

async function joined(name: string): Promise<Blob | undefined> {
  const pieces = (await ended((await files('readonly')).getAll(piecesOf(name)))) as Blob[];
  return pieces[0] && new Blob(pieces, { type: pieces[0].type });
}

export async function findFile(name: string): Promise<string | undefined> {
  const known = shown.get(name);
  if (known) return known;
  const whole: unknown = await ended((await files('readonly')).get(name));
  const file = whole ?? (await joined(name));
  if (!(file instanceof Blob)) return undefined;
  const uri = URL.createObjectURL(file);
  shown.set(name, uri);
  return uri;
}

export async function dropFile(name: string): Promise<void> {
  URL.revokeObjectURL(shown.get(name) ?? '');
  shown.delete(name);
  await ended((await files('readwrite')).delete(name));
  await ended((await files('readwrite')).delete(piecesOf(name)));
}

/** Only the phone's video editor makes files that are read like this. */
export async function readBase64(_uri: string): Promise<string> {
  return '';
}
