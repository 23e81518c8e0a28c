import { jpegName } from '../utils/fileName';
import { drawnPhoto } from './drawnPhoto';
import type { LocalFile } from './types';

export async function smallerPhoto(
  photo: LocalFile,
  longest: number,
  quality = 0.8,
): Promise<LocalFile> {
  const content = await (await fetch(photo.uri)).blob();
  const small = await drawnPhoto(content, quality, longest);
  const uri = URL.createObjectURL(small);
  return { uri, fileName: jpegName(photo.fileName), mimeType: small.type };
}
