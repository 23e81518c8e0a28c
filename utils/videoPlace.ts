/**
 * Phones write the place where a video was recorded into its box `moov`, mostly as text such as
 * "-01.2921+036.8219/", which may continue with the height.
 */
const PLACE_TEXT = /([+-]\d+\.\d+){2}([+-][\d.]+)?/g;
/** Some use a separate box, `loci`, with binary numbers and the name of the place. */
const PLACE_BOX = /\0\0..loci\0{4}/gs;

/** How many bytes to convert at a time, as a function accepts only so many arguments. */
const PIECE_LENGTH = 4096;

type ReadBytes = (position: number, length: number) => Uint8Array | Promise<Uint8Array>;

/** Bytes to write into the file, from position `position`. */
interface Change {
  position: number;
  bytes: Uint8Array<ArrayBuffer>;
}

/**
 * Returns the zeros that overwrite the place. Reads only `moov` and the headers of the boxes before
 * it, as videos can be larger than the phone's memory.
 */
export async function locationAsZeros(read: ReadBytes): Promise<Change[]> {
  const start = await findMoov(read);
  if (!start) return [];
  const moov = await read(start.position, start.size);
  const text = textOf(moov);
  const texts = [...text.matchAll(PLACE_TEXT)].map(({ 0: place, index }) => {
    const zeros = place.replace(/\d/g, '0');
    return {
      position: start.position + index,
      bytes: Uint8Array.from(zeros, (character) => character.charCodeAt(0)),
    };
  });
  const boxes = [...text.matchAll(PLACE_BOX)].map(({ index }) => {
    const end = index + numberOf(moov.subarray(index, index + 4));
    return { position: start.position + index + 8, bytes: moov.slice(index + 8, end).fill(0) };
  });
  return [...texts, ...boxes];
}

async function findMoov(read: ReadBytes): Promise<{ position: number; size: number } | undefined> {
  for (let index = 0; ; ) {
    const header = await read(index, 16);
    const type = textOf(header.subarray(4, 8));
    const shortSize = numberOf(header.subarray(0, 4));
    const size = shortSize === 1 ? numberOf(header.subarray(8)) : shortSize;
    if (type === 'moov') return { position: index, size };
    // This is the last box, or the file isn't a video.
    if (size < 8 || (index === 0 && type !== 'ftyp')) return undefined;
    index += size;
  }
}

const numberOf = (bytes: Uint8Array) => bytes.reduce((sum, byte) => sum * 256 + byte, 0);

/** Each byte becomes one character, so that both have the same positions. */
function textOf(bytes: Uint8Array): string {
  const pieces: string[] = [];
  for (let index = 0; index < bytes.length; index += PIECE_LENGTH) {
    pieces.push(String.fromCharCode(...bytes.subarray(index, index + PIECE_LENGTH)));
  }
  return pieces.join('');
}
