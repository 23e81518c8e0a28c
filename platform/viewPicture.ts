import type { RefObject } from 'react';
import type { View } from 'react-native';

/** Returns a picture of a view, as a PNG in base64. */
export async function pictureOf(view: RefObject<View | null>): Promise<string> {
  const { captureRef } = await import('react-native-view-shot');
  return captureRef(view, { format: 'png', quality: 1, result: 'base64' });
}
