import { base64Size } from './base64';
import { isRecord } from './json';

/**
 * Represents a file of this phone in the params of a call. The request contains the file as base64.
 */
export class FileContent {
  constructor(readonly uri: string) {}
}

/** A multiple of three, so that there is no padding between the pieces of base64. */
const PIECE_LENGTH = 3 * 256 * 1024;

/** Marks the place of a file in the body. If a param has this text itself, it is sent as "". */
const FILE_MARK = '\0';

/** Returns the next `length` bytes of a file as base64, or "" at its end. */
type ReadPiece = (length: number) => Promise<string>;

export function containsFile(params: unknown): boolean {
  if (params instanceof FileContent) return true;
  return (Array.isArray(params) || isRecord(params)) && Object.values(params).some(containsFile);
}

/**
 * Writes the body of a call whose params contain files. Large files are read in pieces, so that
 * only one piece is in memory. Returns the size of all files in bytes.
 */
export async function writeCallBody(
  params: object,
  openFile: (uri: string) => ReadPiece | Promise<ReadPiece>,
  write: (text: string) => unknown,
): Promise<number> {
  const files: FileContent[] = [];
  const body = JSON.stringify({ jsonrpc: '2.0', method: 'call', params }, (_, value) => {
    if (!(value instanceof FileContent)) return value === FILE_MARK ? '' : value;
    files.push(value);
    return FILE_MARK;
  });
  const [start = '', ...textsAfterFiles] = body.split(JSON.stringify(FILE_MARK));
  await write(start);
  let size = 0;
  for (const [index, { uri }] of files.entries()) {
    const readPiece = await openFile(uri);
    await write('"');
    for (let piece = await readPiece(PIECE_LENGTH); piece; piece = await readPiece(PIECE_LENGTH)) {
      size += base64Size(piece);
      await write(piece);
    }
    await write(`"${textsAfterFiles[index]}`);
  }
  return size;
}
