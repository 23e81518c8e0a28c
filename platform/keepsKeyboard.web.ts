import type { ViewProps } from 'react-native';

// The library passes this on to the browser, but has no type for it.
export const keepsKeyboard: ViewProps = {
  onMouseDown: (event: MouseEvent) => event.preventDefault(),
} as object;
