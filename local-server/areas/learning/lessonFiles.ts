/*
 * Makes the files that belong to lessons, describes them for the course record and streams them. A
 * file is made when its size or content is first needed, then kept in a cache that lasts as long
 * as the process. The record and the download both take the size from sizeOf, so they agree unless
 * an entry overrides the record on purpose. Padding is never cached, but generated while sending.
 */
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { sendFileHeaders } from '@/local-server/kernel/files';
import { pdfOf } from './pdf';
import { tuneOf } from './tune';

interface LessonFile {
  format: 'pdf' | 'video' | 'audio';
  fileName: string;
  type: string;
  /**
   * Called once per entry, by cachedFile, and not while the module loads.
   */
  make: () => Buffer;
  /** How many empty bytes to add, for a file as large as a long video. */
  paddingBytes?: number;
  /**
   * Counts as false when left out.
   */
  downloadable?: boolean;
  transcript?: string;
  /** Wrong details that the app is told, as if the file had been changed since. */
  overrides?: { file_size?: number; file_checksum?: string };
}

const MEGABYTE = 1024 * 1024;

/**
 * The const assertion keeps the format as the literal 'pdf'. As a plain string it wouldn't fit
 * LessonFile.
 */
const pdf = (fileName: string, make: () => Buffer) =>
  ({ format: 'pdf', fileName, type: 'application/pdf', make, downloadable: true }) as const;

const video = {
  format: 'video',
  fileName: 'car-wash.mp4',
  type: 'video/mp4',
  make: () => readFileSync(join(__dirname, 'files', 'car-wash.mp4')),
} as const;

/**
 * Returns a function, so the document is written only when it is asked for.
 */
const letter = (title: string, text: string) => () => pdfOf([{ title, text }]);

/**
 * With satisfies, the entries are checked but their names are kept. A type annotation would turn
 * LessonFileName into any string.
 */
const LESSON_FILES = {
  guide: pdf('Car wash guide.pdf', () =>
    pdfOf([
      {
        title: 'What you need',
        text: 'Two buckets, a soft brush, four cloths and car shampoo. Dish soap takes the wax off.\n\nKeep one bucket for the wheels alone: sand from there scratches the paint.',
      },
      {
        title: 'In which order',
        text: 'Rinse from the top down. Wash the wheels, then the roof, the windows, the doors.\n\nDry in the shade, before the water dries by itself and leaves spots.',
      },
      {
        title: 'What to ask for it',
        text: 'Small car 200, van 350, inside and out 500. Write the prices where everybody sees them.\n\nCount the water: a full wash takes 60 litres.',
      },
      {
        title: 'After the wash',
        text: 'Walk around the car with the owner. What they find now, they will not tell their friends.',
      },
    ]),
  ),
  video: {
    ...video,
    transcript:
      'Rinse from the top down. Soap the wheels first. Take one clean cloth for the body. Rinse again, and leave no dry spots. Dry in the shade. Show the customer.',
  },
  longVideo: { ...video, paddingBytes: 60 * MEGABYTE },
  talk: {
    format: 'audio',
    fileName: 'talk.WAV',
    type: 'audio/wav',
    // Gives 90 × 8,000 samples and a header of 44 bytes, 720,044 bytes in total.
    make: () => tuneOf(90),
    transcript: 'This recording has no words yet: you hear a tune while the talk is being edited.',
  },
  handbook: pdf('County handbook.pdf', () =>
    pdfOf(
      Array.from({ length: 300 }, (_, index) => ({
        title: `Rule ${index + 1}`,
        text: `This is rule ${index + 1} of the county. It says what a small business needs, who checks it, and until when it has to be paid.\n\nKeep the receipt where you can find it.`,
      })),
    ),
  ),
  replaced: {
    ...pdf('Fees.pdf', letter('Fees', 'Single permit: 5,000 a year.')),
    overrides: { file_checksum: '0'.repeat(40) },
  },
  cut: {
    ...pdf('Form.pdf', letter('Form', 'Name, place, kind of business.')),
    overrides: { file_size: 500 },
  },
  locked: pdf('Bank letter.pdf', () => pdfOf([{ title: 'Bank', text: 'Closed.' }], true)),
} satisfies Record<string, LessonFile>;

export type LessonFileName = keyof typeof LESSON_FILES;

/**
 * Shared by all worlds in the process, which is possible because no file depends on a world's
 * state.
 */
const cache = new Map<LessonFileName, { bytes: Buffer; sha1: string }>();

function cachedFile(name: LessonFileName) {
  const cached = cache.get(name);
  if (cached) return cached;
  const bytes = LESSON_FILES[name].make();
  // The hash covers the made bytes without padding. fileFields shows it only for PDFs, which have
  // none.
  const file = { bytes, sha1: createHash('sha1').update(bytes).digest('hex') };
  cache.set(name, file);
  return file;
}

const sizeOf = (name: LessonFileName): number => {
  // The annotation widens the entry to LessonFile, as most entries don't declare paddingBytes
  // themselves.
  const { paddingBytes = 0 }: LessonFile = LESSON_FILES[name];
  return cachedFile(name).bytes.length + paddingBytes;
};

/**
 * Returns what a lesson's record says about its file. Members who haven't joined the course only
 * get its format.
 */
export function fileFields(lessonId: number, name: LessonFileName, isOpen: boolean) {
  const {
    format,
    fileName,
    downloadable = false,
    transcript,
    overrides,
  }: LessonFile = LESSON_FILES[name];
  // Returns before sizeOf and the checksum, so listing a course that the member hasn't joined
  // makes no files.
  if (!isOpen) return { format };
  // The overrides are spread last, so that they replace the computed size or checksum.
  return {
    format,
    media_url: `/api/v1/community/lessons/${lessonId}/file`,
    file_name: fileName,
    file_size: sizeOf(name),
    file_checksum: format === 'pdf' ? cachedFile(name).sha1 : '',
    downloadable,
    transcript,
    ...overrides,
  };
}

export async function sendLessonFile(
  name: LessonFileName,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const { type, paddingBytes = 0 }: LessonFile = LESSON_FILES[name];
  const headers = { 'Content-Type': type, 'Cache-Control': 'private, no-store' };
  const part = sendFileHeaders(sizeOf(name), headers, request, response);
  // Without a part there is no body to stream.
  if (!part) return;
  // The blocks of padding are views of one buffer, so 60 MB of them take up about one.
  const pieces = slicePieces([cachedFile(name).bytes, ...emptyBox(paddingBytes)], part);
  // Closing the lesson closes the connection early.
  await pipeline(Readable.from(pieces), response).catch(() => undefined);
}

/**
 * Cuts the inclusive range from start to end out of the joined pieces. With pieces of 10 and 8
 * bytes, the range 8 to 11 yields two bytes of each. Math.max is needed because subarray counts
 * negative positions from the end.
 */
function* slicePieces(pieces: Buffer[], { start, end }: { start: number; end: number }) {
  let index = 0;
  for (const piece of pieces) {
    const slice = piece.subarray(Math.max(0, start - index), Math.max(0, end + 1 - index));
    if (slice.length > 0) yield slice;
    index += piece.length;
  }
}

/** Yields an empty MP4 box, which players skip. */
function* emptyBox(size: number) {
  if (size === 0) return;
  // The size in the head includes these 8 bytes, so the box adds exactly what sizeOf has
  // announced.
  const head = Buffer.alloc(8);
  head.writeUInt32BE(size);
  head.write('free', 4, 'latin1');
  yield head;
  const empty = Buffer.alloc(MEGABYTE);
  // subarray stops at the buffer's end, so only the last block is shorter: 60 MB are sent as the
  // head, 59 full blocks and one of 1,048,568 bytes.
  for (let left = size - head.length; left > 0; left -= MEGABYTE) yield empty.subarray(0, left);
}
