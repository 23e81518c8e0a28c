import { drawnPhoto } from './drawnPhoto';
import { choose } from './fileDialog';
import { qrTextIn } from './qrDetector';
import type { PhotoOfCode } from './types';

/** In a larger copy, a code isn't any easier to read. */
const LONGEST = 1600;

export async function pickCode(): Promise<PhotoOfCode | undefined> {
  const file = await choose('image/*');
  return file && { text: await qrTextIn(await drawnPhoto(file, 0.95, LONGEST)) };
}
