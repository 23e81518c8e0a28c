import { chooseFile } from './fileDialog';
import { qrTextIn } from './qrDetector';
import { redrawPhoto } from './redrawPhoto';
import type { ScannedPhoto } from './types';

/** In a larger copy, a code isn't any easier to read. */
const MAX_SIDE = 1600;

export async function pickQrCode(): Promise<ScannedPhoto | undefined> {
  const file = await chooseFile('image/*');
  return file && { text: await qrTextIn(await redrawPhoto(file, 0.95, MAX_SIDE)) };
}
