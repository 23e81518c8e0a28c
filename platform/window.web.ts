import type { Metrics } from 'react-native-safe-area-context';

/**
 * Browsers keep their own bars off the page. If the app had to measure that first, it would start
 * with an empty page.
 */
export const initialWindowMetrics: Metrics = {
  frame: { x: 0, y: 0, width: window.innerWidth, height: window.innerHeight },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};
