import { jpegName } from '@/utils/fileName';
import type { LocalFile } from './types';

/**
 * Returns a JPEG copy of a photo, whose longer side has at most `maxSide` pixels. Small photos keep
 * their size.
 */
export async function smallerPhoto(
  photo: LocalFile,
  maxSide: number,
  quality = 0.8,
): Promise<LocalFile> {
  const { ImageManipulator, SaveFormat } = await import('expo-image-manipulator');
  const manipulation = ImageManipulator.manipulate(photo.uri);
  const original = await manipulation.renderAsync();
  const { width, height } = original;
  if (Math.max(width, height) > maxSide) {
    manipulation.resize(width > height ? { width: maxSide } : { height: maxSide });
  }
  const smaller = await manipulation.renderAsync();
  try {
    const { uri } = await smaller.saveAsync({ format: SaveFormat.JPEG, compress: quality });
    return { uri, fileName: jpegName(photo.fileName), mimeType: 'image/jpeg' };
  } finally {
    // Otherwise, a large photo takes up 50 MB of memory for some time.
    for (const resource of [original, smaller, manipulation]) resource.release();
  }
}
