import { pause } from '@/utils/pause';
import type { MediaSource } from './types';

/** How long a connection may transfer nothing. The whole download may take as long as it needs. */
const SILENCE_MS = 60_000;
const PAUSE_MS = 1_000;

interface Part {
  pieces: Blob[];
  size: number;
}

/** The parts that had arrived when a connection broke, by address. The next try continues there. */
const brokenParts = new Map<string, Part>();

/** Deletes these parts, so that the next member doesn't get them. */
export const dropParts = (): void => brokenParts.clear();

/** Downloads a large file in the browser, over a slow connection that may break. */
export async function fetchWholeFile(source: MediaSource): Promise<{ status: number; file: Blob }> {
  const part = brokenParts.get(source.uri) ?? { pieces: [], size: 0 };
  brokenParts.delete(source.uri);
  for (;;) {
    const oldSize = part.size;
    try {
      return await continueDownload(part, source);
    } catch (error) {
      if (part.size <= oldSize) {
        brokenParts.set(source.uri, part);
        throw error;
      }
    }
    await pause(PAUSE_MS);
  }
}

async function continueDownload(
  part: Part,
  source: MediaSource,
): Promise<{ status: number; file: Blob }> {
  const aborter = new AbortController();
  let silenceTimer: ReturnType<typeof setTimeout> | undefined;
  const restartTimer = () => {
    clearTimeout(silenceTimer);
    silenceTimer = setTimeout(() => aborter.abort(), SILENCE_MS);
  };
  restartTimer();
  try {
    const range = part.size > 0 && { Range: `bytes=${part.size}-` };
    const headers = { ...source.headers, ...range };
    const response = await fetch(source.uri, { headers, signal: aborter.signal });
    const type = response.headers.get('content-type') ?? '';
    const isContinuation = response.headers.get('content-range')?.startsWith(`bytes ${part.size}-`);
    if (range && !isContinuation) {
      Object.assign(part, { pieces: [], size: 0 });
      // The file has become shorter, or the server sent another part than the requested one.
      if (response.status === 416 || response.status === 206)
        return await continueDownload(part, source);
    }
    if (!response.ok) return { status: response.status, file: await response.blob() };
    const reader = response.body?.getReader();
    for (let chunk = await reader?.read(); chunk?.value; chunk = await reader?.read()) {
      restartTimer();
      part.pieces.push(new Blob([chunk.value]));
      part.size += chunk.value.length;
    }
    return { status: 200, file: new Blob(part.pieces, { type }) };
  } finally {
    clearTimeout(silenceTimer);
  }
}
