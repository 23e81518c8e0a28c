import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import type { LiveTextProps, LiveViewProps } from './types';

/**
 * Android reads out what becomes live while it is drawn, and each change after that; what comes live
 * is passed over.
 */
function useLive(urgent = false) {
  const [isDrawn, setDrawn] = useState(false);
  useEffect(() => setDrawn(true), []);
  const live = urgent ? 'assertive' : 'polite';
  return {
    role: urgent ? 'alert' : undefined,
    accessibilityLiveRegion: isDrawn ? live : 'none',
  } as const;
}

/** What comes and changes in it is read out, at once where it is urgent. */
export const Live = ({ urgent, ...view }: LiveViewProps) => (
  // Android has no view for what draws nothing itself.
  <View {...useLive(urgent)} collapsable={false} {...view} />
);

/** The same for words alone. */
export const LiveText = ({ urgent, ...text }: LiveTextProps) => (
  <Text {...useLive(urgent)} {...text} />
);
