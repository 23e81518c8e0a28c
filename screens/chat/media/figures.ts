import type { ChatAttachment } from '../../../api/chat';
import { minutesAndSeconds } from '../../../utils/dates';

const KB = 1024;
const MB = KB * KB;
const LARGEST_PHOTO = 5 * MB;

/**
 * Whether the chat shows an attachment as a photo. Larger pictures are files to save, so that nobody
 * pays for the download of one just by opening the chat.
 */
export const isPhoto = ({ mimeType = '', sizeBytes = 0 }: ChatAttachment): boolean =>
  mimeType.startsWith('image/') && sizeBytes <= LARGEST_PHOTO;

export function humanSize(bytes: number): string {
  if (bytes < KB) return `${bytes} B`;
  return bytes < MB ? `${Math.round(bytes / KB)} KB` : `${(bytes / MB).toFixed(1)} MB`;
}

export const clock = (ms: number): string => minutesAndSeconds(Math.round(ms / 1000));
