import { Text, View } from 'react-native';
import type { LiveTextProps, LiveViewProps } from './types';

const spoken = (isUrgent = false) =>
  isUrgent ? ({ role: 'alert' } as const) : ({ 'aria-live': 'polite' } as const);

export const LiveRegion = ({ urgent, ...view }: LiveViewProps) => (
  <View {...spoken(urgent)} {...view} />
);

export const LiveRegionText = ({ urgent, ...text }: LiveTextProps) => (
  <Text {...spoken(urgent)} {...text} />
);
