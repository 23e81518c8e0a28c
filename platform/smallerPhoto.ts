import { jpegName } from '../utils/fileName';
import type { LocalFile } from './types';

/**
 * Returns a JPEG copy of a photo, whose longer side has at most `longest` pixels. Small photos keep
 * their size.
 */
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
  try {
    const { uri } = await small.saveAsync({ format: SaveFormat.JPEG, compress: quality });
    return { uri, fileName: jpegName(photo.fileName), mimeType: 'image/jpeg' };
  } finally {
    // Otherwise, a large photo takes up 50 MB of memory for some time.
    for (const used of [whole, small, work]) used.release();
  }
}
