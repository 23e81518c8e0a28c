import { bytesToBase64 } from '../utils/base64';
import { jpegName } from '../utils/fileName';
import { drawnPhoto } from './drawnPhoto';
import type { PickedDocument, PickedPhoto, SmallPhoto } from './types';

/** The browser's own file dialog. On a phone `capture` makes it open the camera. */
function choose(accept: string, capture?: string): Promise<File | undefined> {
  return new Promise((done) => {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = accept;
    if (capture) input.setAttribute('capture', capture);
    input.addEventListener('change', () => done(input.files?.[0]));
    input.addEventListener('cancel', () => done(undefined));
    input.click();
  });
}

/** As the phone's picker hands photos over: a large one becomes a fraction of its size. */
const QUALITY = 0.8;

async function read(file: Blob): Promise<string> {
  return bytesToBase64(new Uint8Array(await file.arrayBuffer()));
}

async function photo(capture?: string): Promise<PickedPhoto | undefined> {
  const file = await choose('image/*', capture);
  if (!file) return undefined;
  const photo = await drawnPhoto(file, QUALITY).catch(() => file);
  const fileName = photo === file ? file.name : jpegName(file.name);
  return { fileName, mimeType: photo.type, base64: await read(photo) };
}

export const pickPhoto = () => photo();

/** Without a square cut out: wherever one is wanted, the middle of the photo shows. */
export async function pickSmallPhoto({
  longest,
  quality,
}: SmallPhoto): Promise<string | undefined> {
  const file = await choose('image/*');
  return file && read(await drawnPhoto(file, quality, longest));
}

/** The browser asks by itself when the camera opens. */
export const allowCamera = async () => true;

export const shootPhoto = () => photo('environment');

export async function pickFile(types: string[]): Promise<PickedDocument | undefined> {
  const file = await choose(types.join(','));
  if (!file) return undefined;
  return {
    name: file.name,
    mimeType: file.type,
    size: file.size,
    base64: () => read(file),
    discard: () => {},
  };
}
