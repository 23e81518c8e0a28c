import { minutesAndSeconds } from '../../../utils/dates';

const KB = 1024;
const MB = KB * KB;

export function humanSize(bytes: number): string {
  if (bytes < KB) return `${bytes} B`;
  return bytes < MB ? `${Math.round(bytes / KB)} KB` : `${(bytes / MB).toFixed(1)} MB`;
}

export const clock = (ms: number): string => minutesAndSeconds(Math.round(ms / 1000));
