import { useRef } from 'react';
import type { View } from 'react-native';
import type { KeyboardCover } from './types';

/** Browsers scroll to the field automatically. */
export function useKeyboardCover(): KeyboardCover {
  const view = useRef<View>(null);
  return { view, cover: 0 };
}
