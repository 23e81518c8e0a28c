import { drawnPhoto } from './drawnPhoto';
import { choose } from './fileDialog';
import { qrTextIn } from './qrDetector';
import type { PhotoOfCode } from './types';

/** The large photos of today's phones hold no more of a code than this. */
const LONGEST = 1600;

export async function pickCode(): Promise<PhotoOfCode | undefined> {
  const file = await choose('image/*');
  return file && { text: await qrTextIn(await drawnPhoto(file, 0.95, LONGEST)) };
}
