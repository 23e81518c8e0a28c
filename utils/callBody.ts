import { base64Size } from './base64';
import { isRecord } from './json';

/** Stands in the params of a call for what a file of this phone holds, in base64. */
export class FileContent {
  constructor(readonly uri: string) {}
}

/** A multiple of three, so that the pieces of base64 join without padding between them. */
const PIECE = 3 * 256 * 1024;

/** Marks the place of a file in the body; as a text of its own it is worth nothing to a server. */
const PLACE = '\0';

/** Gives the next bytes of a file as base64, as many as asked until the file ends. */
type ReadPiece = (length: number) => Promise<string>;

export function holdsFile(params: unknown): boolean {
  if (params instanceof FileContent) return true;
  return (Array.isArray(params) || isRecord(params)) && Object.values(params).some(holdsFile);
}

/**
 * Writes the body of a call whose params hold files, piece by piece: however large they are, only
 * one piece is in memory. Answers how many bytes the files had.
 */
export async function writeCallBody(
  params: object,
  open: (uri: string) => ReadPiece | Promise<ReadPiece>,
  write: (text: string) => unknown,
): Promise<number> {
  const files: FileContent[] = [];
  const body = JSON.stringify({ jsonrpc: '2.0', method: 'call', params }, (_, value) => {
    if (!(value instanceof FileContent)) return value === PLACE ? '' : value;
    files.push(value);
    return PLACE;
  });
  const [start = '', ...rest] = body.split(JSON.stringify(PLACE));
  await write(start);
  let size = 0;
  for (const [at, { uri }] of files.entries()) {
    const read = await open(uri);
    await write('"');
    for (let piece = await read(PIECE); piece; piece = await read(PIECE)) {
      size += base64Size(piece);
      await write(piece);
    }
    await write(`"${rest[at]}`);
  }
  return size;
}
