import type { ChatAttachment } from '@/api/chat';
import { minutesAndSeconds } from '@/utils/dates';

const KB = 1024;
const MB = KB * KB;
const MAX_PHOTO_BYTES = 5 * MB;
const MAX_PIXELS = 25_000_000;

/**
 * Whether the chat shows an attachment as a photo. Larger pictures are files to save, so that
 * nobody pays for the download of one just by opening the chat. A small file can also have so many
 * pixels, or an SVG so many shapes, that drawing it would freeze a browser at each visit.
 */
export const isPhoto = (attachment: ChatAttachment): boolean => {
  const { mimeType = '', sizeBytes = 0, width = 0, height = 0 } = attachment;
  const isLarge = sizeBytes > MAX_PHOTO_BYTES || width * height > MAX_PIXELS;
  return /^image\/(?!svg)/.test(mimeType) && !isLarge;
};

export function humanSize(bytes: number): string {
  if (bytes < KB) return `${bytes} B`;
  return bytes < MB ? `${Math.round(bytes / KB)} KB` : `${(bytes / MB).toFixed(1)} MB`;
}

export const clockText = (ms: number): string => minutesAndSeconds(Math.round(ms / 1000));
