import type { RemoteImageProps } from './types';

/** Browsers send the page's cookies automatically, so the headers for phones aren't needed. */
export function RemoteImage({ source, fit, onLoad, onError }: RemoteImageProps) {
  return (
    <img
      key={source.uri}
      src={source.uri}
      alt=""
      loading="lazy"
      decoding="async"
      draggable={false}
      onLoad={onLoad}
      onError={onError}
      style={{ position: 'absolute', inset: 0, width: '100%', height: '100%', objectFit: fit }}
    />
  );
}
