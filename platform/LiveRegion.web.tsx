/*
 * Marks content as live for browsers, which need no state for it: urgent content gets the `alert`
 * role, the rest a polite `aria-live`.
 */
import { Text, View } from 'react-native';
import type { LiveTextProps, LiveViewProps } from './types';

const liveProps = (isUrgent = false) =>
  isUrgent ? ({ role: 'alert' } as const) : ({ 'aria-live': 'polite' } as const);

export const LiveRegion = ({ urgent, ...view }: LiveViewProps) => (
  <View {...liveProps(urgent)} {...view} />
);

export const LiveRegionText = ({ urgent, ...text }: LiveTextProps) => (
  <Text {...liveProps(urgent)} {...text} />
);
