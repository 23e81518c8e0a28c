import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import type { LiveTextProps, LiveViewProps } from './types';

/** Android reads out what becomes live while it is drawn, and each change after that. */
function useLive(urgent = false, isNews = true) {
  const [isLive, setLive] = useState(false);
  useEffect(() => {
    if (isNews) setLive(true);
  }, [isNews]);
  const live = urgent ? 'assertive' : 'polite';
  return {
    role: urgent ? 'alert' : undefined,
    accessibilityLiveRegion: isLive ? live : 'none',
  } as const;
}

/** What comes and changes in it is read out, at once where it is urgent. */
export const Live = ({ urgent, ...view }: LiveViewProps) => (
  // Android has no view for what draws nothing itself.
  <View {...useLive(urgent)} collapsable={false} {...view} />
);

/**
 * The same for words alone. Those that are neither urgent nor a status, such as a count, belong to
 * the page: only their changes are read out.
 */
export function LiveText({ urgent, ...text }: LiveTextProps) {
  const words = String(text.children);
  const [first] = useState(words);
  const comes = urgent || text.role === 'status';
  return <Text {...useLive(urgent, comes || words !== first)} {...text} />;
}
