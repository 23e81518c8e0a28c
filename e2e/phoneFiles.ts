/*
 * Simulates a phone's storage as a map from URI to bytes, with two sets of file functions and an
 * HTTP client on top. They work on the map they are given, so with the same map a file written
 * through one is visible to the others. Folders aren't stored: they are only the beginnings of
 * file URIs. Reading an unknown URI gives empty content instead of an error. Downloads use the
 * global `fetch`, while `networking` sends through the function it is given.
 */
import { setTimeout as pause } from 'node:timers/promises';

/**
 * The files of a phone, in memory. The functions below are the native parts that read, write and
 * download them.
 */
export type Files = Map<string, Buffer>;

interface FileRef {
  uri: string;
}

type Headers = Record<string, string>;

const FOLDERS = {
  cacheDirectory: 'file:///cache/',
  documentDirectory: 'file:///files/',
  bundleDirectory: 'asset:///',
};

/**
 * Downloads a file as Android's packages do, without the cookies of `fetch`. `from` is where an
 * interrupted download continues.
 */
async function download(url: string, headers: Headers = {}, from?: string) {
  // `from` counts bytes: "100" asks for "bytes=100-", all from the 101st byte on.
  const range = from === undefined ? undefined : { Range: `bytes=${from}-` };
  // The caller's headers come last and win over the range if both set the same name.
  const reply = await fetch(url, { headers: { ...range, ...headers } });
  return { reply, content: Buffer.from(await reply.arrayBuffer()) };
}

/** Returns the native parts for files. `Shared` is the app's class for shared objects. */
export function fileParts(files: Files, Shared: new () => object) {
  const contentOf = (uri: string) => files.get(uri) ?? Buffer.alloc(0);

  class FileSystemFile extends Shared {
    constructor(readonly uri: string) {
      super();
    }
    validatePath() {}
    get exists() {
      return files.has(this.uri);
    }
    get size() {
      return contentOf(this.uri).length;
    }
    create() {
      files.set(this.uri, Buffer.alloc(0));
    }
    /**
     * Stores a new buffer instead of changing the old one. Appending "cd" to "ab" gives "abcd";
     * appending to an unknown file starts from nothing.
     */
    write(text: string, { append = false } = {}) {
      const oldContent = append ? [contentOf(this.uri)] : [];
      files.set(this.uri, Buffer.concat([...oldContent, Buffer.from(text)]));
    }
    delete() {
      files.delete(this.uri);
    }
    async copy(to: FileRef) {
      files.set(to.uri, contentOf(this.uri));
    }
    async move(to: FileRef) {
      // Has to be finished before the deletion, which removes the source.
      await this.copy(to);
      this.delete();
    }
    async base64() {
      return contentOf(this.uri).toString('base64');
    }
  }

  class FileSystemDirectory extends Shared {
    constructor(readonly uri: string) {
      super();
    }
    validatePath() {}
    create() {}
    delete() {
      // A Map allows deleting the current key during the loop, so no copy of the keys is needed.
      for (const uri of files.keys()) if (uri.startsWith(this.uri)) files.delete(uri);
    }
    /**
     * True as long as some file's URI starts with the folder's, so a folder ends with its last
     * file.
     */
    get exists() {
      return [...files.keys()].some((one) => one.startsWith(this.uri));
    }
    listAsRecords = () => [];
  }

  class FileSystemDownloadTask extends Shared {
    async resume(url: string, to: FileRef, from: string, { headers }: { headers?: Headers } = {}) {
      const { reply, content } = await download(url, headers, from);
      // Throws before the storage is touched, so the partial file survives for another attempt.
      if (!reply.ok) throw new Error(`Unable to download a file: HTTP ${reply.status}`);
      // Status 206 means that the server sent only the rest, so the first `from` bytes are kept.
      // With "100" and a reply of 50 bytes, the file gets 150. Any other successful status brings
      // the whole file, and the old bytes are dropped.
      const partialContent =
        reply.status === 206 ? contentOf(to.uri).subarray(0, Number(from)) : Buffer.alloc(0);
      files.set(to.uri, Buffer.concat([partialContent, content]));
      return to.uri;
    }
  }

  const FileSystem = {
    FileSystemFile,
    FileSystemDirectory,
    FileSystemDownloadTask,
    ...FOLDERS,
  };
  const ExponentFileSystem = {
    ...FOLDERS,
    addListener: () => ({ remove() {} }),
    // Both numbers count bytes of the file, not characters of the base64 text. A range past the
    // end is cut: position 8 and length 5 in a file of 10 bytes give the last 2.
    async readAsStringAsync(uri: string, { position = 0, length = contentOf(uri).length }) {
      return contentOf(uri)
        .subarray(position, position + length)
        .toString('base64');
    },
    getInfoAsync: async (uri: string) => ({ exists: files.has(uri), size: contentOf(uri).length }),
    deleteAsync: async (uri: string) => void files.delete(uri),
    async moveAsync({ from, to }: { from: string; to: string }) {
      files.set(to, contentOf(from));
      files.delete(from);
    },
    async downloadResumableStartAsync(
      url: string,
      uri: string,
      _id: string,
      { headers }: { headers?: Headers },
      from?: string,
    ) {
      const { reply, content } = await download(url, headers, from);
      files.set(uri, Buffer.concat([from ? contentOf(uri) : Buffer.alloc(0), content]));
      // An HTTP error doesn't throw here; the app learns of it only from `status`.
      return { uri, status: reply.status, headers: Object.fromEntries(reply.headers) };
    },
  };
  return { FileSystem, ExponentFileSystem };
}

interface Content {
  string?: string;
  uri?: string;
  formData?: { string?: string; uri?: string; headers: [string, string][]; fieldName: string }[];
}

/**
 * Returns React Native's own HTTP client, which sends files straight from the phone's storage. It
 * uses `fetching` for its requests, and reports to the app with `emit`.
 */
export function networking(
  files: Files,
  fetching: typeof fetch,
  emit: (event: string, details: unknown[]) => void,
) {
  const contentOf = (uri: string, type?: string) =>
    new Blob([new Uint8Array(files.get(uri) ?? [])], { type });
  const bodyOf = ({ string, uri, formData }: Content) => {
    // Without form data, a `uri` sends the file's bytes and anything else sends `string` as it is.
    if (!formData) return uri ? contentOf(uri) : string;
    const form = new FormData();
    for (const { headers, fieldName, ...part } of formData) {
      // `String` joins the nested pairs with commas, so one search covers all headers. A part
      // without a file name is called "file".
      const [, name = 'file'] = /filename="(.*)"/.exec(String(headers)) ?? [];
      // Finds the type only under a lower-case header name.
      const { 'content-type': type } = Object.fromEntries(headers);
      if (part.uri) form.append(fieldName, contentOf(part.uri, type), name);
      else form.append(fieldName, part.string ?? '');
    }
    return form;
  };
  return {
    async sendRequest(method: string, url: string, id: number, pairs: string[][], body: Content) {
      // The app only gets the request's id after this function has returned.
      await pause(1);
      try {
        const headers = Object.fromEntries(pairs);
        const reply = await fetching(url, { method, headers, body: bodyOf(body) });
        const text = await reply.text();
        const replyHeaders = Object.fromEntries(reply.headers);
        emit('didReceiveNetworkResponse', [id, reply.status, replyHeaders, url]);
        emit('didReceiveNetworkData', [id, text]);
        // Comes last, because it ends the request for the app. Null stands for success, a text for
        // the error.
        emit('didCompleteNetworkResponse', [id, null]);
      } catch (error) {
        // Also reached when building the body fails, so the app isn't left waiting for an answer.
        emit('didCompleteNetworkResponse', [id, String(error)]);
      }
    },
  };
}
