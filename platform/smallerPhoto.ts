import { jpegName } from '../utils/fileName';
import type { LocalFile } from './types';

/** A copy of a photo as JPEG, its longer side at most so many points; small photos stay as wide. */
export async function smallerPhoto(
  photo: LocalFile,
  longest: number,
  quality = 0.8,
): Promise<LocalFile> {
  const { ImageManipulator, SaveFormat } = await import('expo-image-manipulator');
  const work = ImageManipulator.manipulate(photo.uri);
  const whole = await work.renderAsync();
  const { width, height } = whole;
  if (Math.max(width, height) > longest) {
    work.resize(width > height ? { width: longest } : { height: longest });
  }
  const small = await work.renderAsync();
  const { uri } = await small.saveAsync({ format: SaveFormat.JPEG, compress: quality });
  // A large photo takes 50 MB of the phone's memory until someone tidies up.
  for (const used of [whole, small, work]) used.release();
  return { uri, fileName: jpegName(photo.fileName), mimeType: 'image/jpeg' };
}
