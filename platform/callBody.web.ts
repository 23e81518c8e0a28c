import { writeCallBody } from '@/utils/callBody';
import { postFile } from './post';
import type { CallBody, FileState } from './types';

const contentOf = async (uri: string): Promise<Blob> => (await fetch(uri)).blob();

/** A recording can't be fetched any more once the page has released it. */
export async function readFileState(uri: string): Promise<FileState> {
  const content = await contentOf(uri).catch(() => undefined);
  return { exists: content !== undefined, size: content?.size ?? 0 };
}

/** The browser keeps large blobs on disk and sends them from there. */
export async function createCallBody(_name: string, params: object): Promise<CallBody> {
  const openFile = async (uri: string) => {
    const source = await contentOf(uri);
    let index = 0;
    return (length: number) => {
      const piece = source.slice(index, index + length);
      index += length;
      return base64Of(piece);
    };
  };
  const pieces: Blob[] = [];
  const fileSize = await writeCallBody(params, openFile, (text) => pieces.push(new Blob([text])));
  const body = new Blob(pieces);
  return {
    fileSize,
    post: (url, headers, onProgress) => postFile(url, headers, body, onProgress),
    discard: () => {},
  };
}

/** Browsers return a data URL, which ends with the content. */
function base64Of(piece: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).split(',')[1] ?? '');
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(piece);
  });
}
