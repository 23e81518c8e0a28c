import { readStored, writeStored } from '@/services/stored';
import { number } from '@/utils/json';

/** The member's position in a document, stored on the phone. */

export interface PdfPosition {
  page: number;
  /** At 1, the page fills the width. */
  zoom: number;
}

export const ZOOM_MIN = 0.5;
export const ZOOM_MAX = 4;

const pdfKey = (lessonId: number) => `v1.pdfPos.${lessonId}`;
const videoKey = (lessonId: number) => `v1.videoPos.${lessonId}`;

/** If the length has changed by more than this, the file was replaced. */
const SAME_LENGTH_S = 1;
/** If the member stopped this close to the end, the lesson starts again. */
const END_S = 3;

export async function loadPdfPosition(lessonId: number): Promise<PdfPosition> {
  const stored = await readStored(pdfKey(lessonId));
  const page = Math.max(1, Math.floor(number(stored.page) || 1));
  const zoom = Math.min(ZOOM_MAX, Math.max(ZOOM_MIN, number(stored.zoom) || 1));
  return { page, zoom };
}

export const savePdfPosition = (lessonId: number, position: PdfPosition) =>
  writeStored(pdfKey(lessonId), position);

/** Returns the second at which a video or an audio lesson continues, or 0 for its start. */
export async function loadVideoPosition(lessonId: number, duration: number): Promise<number> {
  const stored = await readStored(videoKey(lessonId));
  const seconds = number(stored.seconds);
  const storedDuration = number(stored.ofDuration);
  if (duration > 0) {
    if (storedDuration > 0 && Math.abs(storedDuration - duration) > SAME_LENGTH_S) return 0;
    if (seconds > duration - END_S) return 0;
  }
  return Math.max(0, seconds);
}

export const saveVideoPosition = (lessonId: number, seconds: number, duration: number) =>
  writeStored(videoKey(lessonId), { seconds: Math.max(0, seconds), ofDuration: duration });
