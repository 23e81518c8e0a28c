/*
 * Gives each lesson format a label and an icon; the `Record` type makes a format without an entry
 * a compile error.
 */
import type { Lesson } from '@/member-frame/data/courses';
import type { IconName } from '@/platform/Icon';

export const LESSON_FORMATS: Record<Lesson['format'], { label: string; glyph: IconName }> = {
  written: { label: 'Article', glyph: 'document-text-outline' },
  pdf: { label: 'PDF', glyph: 'document-outline' },
  audio: { label: 'Audio', glyph: 'headset-outline' },
  video: { label: 'Video', glyph: 'videocam-outline' },
};
