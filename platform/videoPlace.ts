import type { File } from 'expo-file-system';
import { locationAsZeros } from '@/utils/videoPlace';

/**
 * Removes the place where a video was recorded, often the member's home, and returns the video's
 * new address. Only changes the app's own copy, never the member's file. If this fails, the video
 * stays as it is.
 */
export async function withoutVideoLocation(uri: string): Promise<string> {
  const { File, Paths } = await import('expo-file-system');
  if (uri.startsWith(Paths.cache.uri)) await erasePlace(new File(uri)).catch(() => undefined);
  return uri;
}

async function erasePlace(copy: File): Promise<void> {
  const handle = copy.open();
  try {
    const read = async (position: number, length: number) => {
      handle.offset = position;
      return handle.readBytes(length);
    };
    for (const { position, bytes } of await locationAsZeros(read)) {
      handle.offset = position;
      await handle.writeBytes(bytes);
    }
  } finally {
    handle.close();
  }
}
