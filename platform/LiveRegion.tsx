import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import type { LiveTextProps, LiveViewProps } from './types';

/** Android reads out a view that becomes live after its first render, and then each change. */
function useLiveProps(isUrgent = false, isNews = true) {
  const [isLive, setLive] = useState(false);
  useEffect(() => {
    if (isNews) setLive(true);
  }, [isNews]);
  const live = isUrgent ? 'assertive' : 'polite';
  return {
    role: isUrgent ? 'alert' : undefined,
    accessibilityLiveRegion: isLive ? live : 'none',
  } as const;
}

/**
 * Screen readers read out what appears or changes in this view. With `urgent`, they do so at once.
 */
export const LiveRegion = ({ urgent, ...view }: LiveViewProps) => (
  // Otherwise, Android leaves out views that draw nothing themselves.
  <View {...useLiveProps(urgent)} collapsable={false} {...view} />
);

/**
 * Like `LiveRegion`, for a text. Unless it is urgent or a status, only its changes are read out, as
 * for a count.
 */
export function LiveRegionText({ urgent, ...text }: LiveTextProps) {
  const content = String(text.children);
  const [firstContent] = useState(content);
  const isReadAtOnce = urgent || text.role === 'status';
  return <Text {...useLiveProps(urgent, isReadAtOnce || content !== firstContent)} {...text} />;
}
