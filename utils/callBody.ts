import { base64Size } from './base64';

/** A multiple of three, so that the pieces of base64 join without padding between them. */
const PIECE = 3 * 256 * 1024;

/**
 * Writes the body of a call that carries a file as base64 in one of its params, piece by piece:
 * however large the file, only one piece is in memory. `read` gives the next bytes as base64, as
 * many as asked until the file ends. Answers how many bytes the file had.
 */
export async function writeCallBody(
  params: object,
  field: string,
  read: (length: number) => Promise<string>,
  write: (text: string) => unknown,
): Promise<number> {
  // The file comes last: whoever reads the body knows by then what it is for.
  const body = { jsonrpc: '2.0', method: 'call', params: { ...params, [field]: '' } };
  const end = '"}}';
  await write(JSON.stringify(body).slice(0, -end.length));
  let size = 0;
  for (let piece = await read(PIECE); piece; piece = await read(PIECE)) {
    size += base64Size(piece);
    await write(piece);
  }
  await write(end);
  return size;
}
