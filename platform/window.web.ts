import type { Metrics } from 'react-native-safe-area-context';

/** A browser keeps its bars off the page. Who waits to be told so shows an empty one first. */
export const initialWindowMetrics: Metrics = {
  frame: { x: 0, y: 0, width: window.innerWidth, height: window.innerHeight },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};
