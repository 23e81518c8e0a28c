import { locationAsZeros } from '../utils/videoPlace';

/** Browsers can't change a file, so this returns the address of a changed copy. */
export const withoutVideoLocation = (uri: string): Promise<string> => changed(uri).catch(() => uri);

async function changed(uri: string): Promise<string> {
  const zeros = await locationAsZeros((at, length) => part(uri, at, length));
  if (zeros.length === 0) return uri;
  let video = await (await fetch(uri)).blob();
  const { type } = video;
  for (const { at, bytes } of zeros) {
    video = new Blob([video.slice(0, at), bytes, video.slice(at + bytes.length)], { type });
  }
  return URL.createObjectURL(video);
}

async function part(uri: string, at: number, length: number): Promise<Uint8Array> {
  const reply = await fetch(uri, { headers: { Range: `bytes=${at}-${at + length - 1}` } });
  const bytes = await reply.blob();
  // Older browsers return the whole file.
  const start = reply.status === 206 ? 0 : at;
  return new Uint8Array(await bytes.slice(start, start + length).arrayBuffer());
}
