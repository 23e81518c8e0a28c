import { Image } from 'expo-image';
import { StyleSheet } from 'react-native';
import type { RemoteImageProps } from './types';

/** Kept on the phone after the first download and decoded at the size of its frame. */
export function RemoteImage({ source, fit, onError }: RemoteImageProps) {
  return (
    <Image
      source={source}
      contentFit={fit}
      recyclingKey={source.uri}
      transition={120}
      onError={onError}
      style={StyleSheet.absoluteFill}
    />
  );
}
