import { useRef } from 'react';
import type { View } from 'react-native';
import type { KeyboardCover } from './types';

/** The browser scrolls to the field by itself. */
export function useKeyboardCover(): KeyboardCover {
  const view = useRef<View>(null);
  return { view, cover: 0 };
}
