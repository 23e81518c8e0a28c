import { Image } from 'expo-image';
import { StyleSheet } from 'react-native';
import type { RemoteImageProps } from './types';

/**
 * An image that is stored on the phone after its first download, and decoded at the size of its
 * frame.
 */
export function RemoteImage({ source, fit, onLoad, onError }: RemoteImageProps) {
  return (
    <Image
      source={source}
      contentFit={fit}
      recyclingKey={source.uri}
      // A file on the phone needs no second copy in the cache.
      cachePolicy={source.uri.startsWith('file:') ? 'memory' : 'disk'}
      transition={120}
      onLoad={onLoad}
      onError={onError}
      style={StyleSheet.absoluteFill}
    />
  );
}
