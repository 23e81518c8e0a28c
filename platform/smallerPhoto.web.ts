/*
 * Reads the photo from its address, has `redrawPhoto` shrink it and encode it as JPEG, and returns
 * the copy under a new object URL.
 */
import { jpegName } from '@/utils/fileName';
import { redrawPhoto } from './redrawPhoto';
import type { LocalFile } from './types';

export async function smallerPhoto(
  photo: LocalFile,
  maxSide: number,
  quality = 0.8,
): Promise<LocalFile> {
  const content = await (await fetch(photo.uri)).blob();
  const smaller = await redrawPhoto(content, quality, maxSide);
  const uri = URL.createObjectURL(smaller);
  return { uri, fileName: jpegName(photo.fileName), mimeType: smaller.type };
}
