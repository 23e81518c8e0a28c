/**
 * Browsers keep these files in their database, as the address of a file is only valid until its
 * page closes.
 */

const FILES = 'files';

/** The address of each file. Browsers release it when the page closes. */
const uris = new Map<string, string>();

const resultOf = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

async function openStore(mode: IDBTransactionMode): Promise<IDBObjectStore> {
  const request = indexedDB.open('kept', 1);
  request.onupgradeneeded = () => request.result.createObjectStore(FILES);
  return (await resultOf(request)).transaction(FILES, mode).objectStore(FILES);
}

export const newFileUri = async (name: string): Promise<string> => name;

export async function keepFile(uri: string, name: string): Promise<string> {
  const file = await (await fetch(uri)).blob();
  // Otherwise, the browser may delete the file when the phone is full.
  if (navigator.storage) void navigator.storage.persist().catch(() => undefined);
  await resultOf((await openStore('readwrite')).put(file, name));
  uris.set(name, uri);
  return uri;
}

/** Returns the keys of all pieces of a file, in their order. */
const keysOfPieces = (name: string) => IDBKeyRange.bound([name], [name, []]);

/** Adds a piece to a file that is still being recorded. */
export async function appendToFile(name: string, piece: Blob, index: number): Promise<void> {
  await resultOf((await openStore('readwrite')).put(piece, [name, index]));
}

async function joinPieces(name: string): Promise<Blob | undefined> {
  const pieces = (await resultOf(
    (await openStore('readonly')).getAll(keysOfPieces(name)),
  )) as Blob[];
  return pieces[0] && new Blob(pieces, { type: pieces[0].type });
}

export async function findFile(name: string): Promise<string | undefined> {
  const existing = uris.get(name);
  if (existing) return existing;
  const whole: unknown = await resultOf((await openStore('readonly')).get(name));
  const file = whole ?? (await joinPieces(name));
  if (!(file instanceof Blob)) return undefined;
  const uri = URL.createObjectURL(file);
  uris.set(name, uri);
  return uri;
}

export async function dropFile(name: string): Promise<void> {
  URL.revokeObjectURL(uris.get(name) ?? '');
  uris.delete(name);
  await resultOf((await openStore('readwrite')).delete(name));
  await resultOf((await openStore('readwrite')).delete(keysOfPieces(name)));
}

/** Not needed in browsers: only the phone's video editor makes files that are read like this. */
export async function readBase64(_uri: string): Promise<string> {
  return '';
}
