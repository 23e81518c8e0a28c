import { jpegName } from '../utils/fileName';
import { redrawPhoto } from './redrawPhoto';
import type { LocalFile } from './types';

export async function smallerPhoto(
  photo: LocalFile,
  longest: number,
  quality = 0.8,
): Promise<LocalFile> {
  const content = await (await fetch(photo.uri)).blob();
  const small = await redrawPhoto(content, quality, longest);
  const uri = URL.createObjectURL(small);
  return { uri, fileName: jpegName(photo.fileName), mimeType: small.type };
}
