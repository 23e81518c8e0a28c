import type { RefObject } from 'react';
import type { View } from 'react-native';
import { captureRef } from 'react-native-view-shot';

/** What a view shows, as a PNG in base64 text. */
export const pictureOf = (view: RefObject<View | null>): Promise<string> =>
  captureRef(view, { format: 'png', quality: 1, result: 'base64' });
