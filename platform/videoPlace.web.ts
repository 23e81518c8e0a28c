/*
 * Finds the place by reading parts of the video, and loads all of it only if there is something to
 * blank. If a step fails, the caller gets the old address back.
 */
import { locationAsZeros } from '@/utils/videoPlace';

/** Browsers can't change a file, so this returns the address of a changed copy. */
export const withoutVideoLocation = (uri: string): Promise<string> =>
  copyWithoutPlace(uri).catch(() => uri);

async function copyWithoutPlace(uri: string): Promise<string> {
  const zeros = await locationAsZeros((position, length) => readPart(uri, position, length));
  if (zeros.length === 0) return uri;
  let video = await (await fetch(uri)).blob();
  const { type } = video;
  // Each piece replaces as many bytes as it has, so the later positions stay right.
  for (const { position, bytes } of zeros) {
    video = new Blob([video.slice(0, position), bytes, video.slice(position + bytes.length)], {
      type,
    });
  }
  return URL.createObjectURL(video);
}

async function readPart(uri: string, position: number, length: number): Promise<Uint8Array> {
  // The end of a range is inclusive: 8 bytes from 100 are `bytes=100-107`.
  const reply = await fetch(uri, {
    headers: { Range: `bytes=${position}-${position + length - 1}` },
  });
  const bytes = await reply.blob();
  // Older browsers return the whole file.
  const start = reply.status === 206 ? 0 : position;
  return new Uint8Array(await bytes.slice(start, start + length).arrayBuffer());
}
