/*
 * Passes a lesson's PDF to the phone's sharing under a cleaned-up name, and reports the outcome in
 * an alert.
 */
import type { Lesson } from '@/member-frame/data/courses';
import { shareFile } from '@/platform/shareFile';
import { bvAlert } from '@/services/alert';
import { messageOf } from '@/utils/failure';

export async function saveCopy(lesson: Lesson, base64: string): Promise<void> {
  const name = fileNameOf(lesson);
  const fileName = name.endsWith('.pdf') ? name : `${name}.pdf`;
  try {
    const place = await shareFile(fileName, base64, 'application/pdf', name);
    if (place) bvAlert('Saved', `Saved to ${place}`);
  } catch (error) {
    bvAlert('Could not save', messageOf(error));
  }
}

/** Returns a file name without characters that phones don't allow. */
export function fileNameOf({ fileName, name }: Pick<Lesson, 'fileName' | 'name'>): string {
  // Without a file name, the lesson "Unit 1: Intro/Basics" gives "Unit 1- Intro-Basics.pdf".
  return (fileName ?? `${name}.pdf`)
    .replace(/[/\\:*?"<>|]/g, '-')
    .replace(/\s+/g, ' ')
    .trim();
}
