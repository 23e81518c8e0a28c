import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { c } from '@/theme/tokens';
import { RemoteImage } from './RemoteImage';
import type { MediaSource } from './types';

interface PictureProps {
  /** From `mediaSource`. */
  source: MediaSource | undefined;
  /** Gives the frame its size, corners and placeholder colour. */
  style?: StyleProp<ViewStyle>;
  /** Shown while there is no picture: an initial or an icon. */
  fallback?: ReactNode;
  /** Without a label, screen readers skip the picture. */
  accessibilityLabel?: string;
  fit?: 'cover' | 'contain';
}

/** A picture from the server at the size of its frame. */
export function Picture(props: PictureProps) {
  const { source, style, fallback, accessibilityLabel, fit = 'cover' } = props;
  const [failedUri, setFailedUri] = useState<string>();
  const accessibilityProps = accessibilityLabel
    ? ({ accessible: true, role: 'img', 'aria-label': accessibilityLabel } as const)
    : { 'aria-hidden': true };
  return (
    <View {...accessibilityProps} style={[styles.frame, style]}>
      {source && source.uri !== failedUri ? (
        <RemoteImage source={source} fit={fit} onError={() => setFailedUri(source.uri)} />
      ) : (
        fallback
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: c.chip,
  },
});
