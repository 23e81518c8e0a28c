import { bytesToBase64 } from './base64';

/** A multiple of three, so that the pieces of base64 join without padding between them. */
const PIECE = 3 * 64 * 1024;

/** Gives the next bytes of a file, as many as asked until its end. */
export type ReadFile = (length: number) => Uint8Array | Promise<Uint8Array>;

/**
 * Writes the body of a call that carries a file as base64 in one of its params, piece by piece:
 * however large the file, only one piece is in memory. Answers how many bytes the file had.
 */
export async function writeCallBody(
  params: object,
  field: string,
  read: ReadFile,
  write: (text: string) => unknown,
): Promise<number> {
  // The file comes last: whoever reads the body knows by then what it is for.
  const whole = JSON.stringify({
    jsonrpc: '2.0',
    method: 'call',
    params: { ...params, [field]: '' },
  });
  const end = '"}}';
  await write(whole.slice(0, -end.length));
  let size = 0;
  for (let piece = await read(PIECE); piece.length > 0; piece = await read(PIECE)) {
    size += piece.length;
    await write(bytesToBase64(piece));
  }
  await write(end);
  return size;
}
