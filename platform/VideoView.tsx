import { setVideoCacheSizeAsync, useVideoPlayer, VideoView as View } from 'expo-video';
import { Suspense, use, useEffect, useEffectEvent, useImperativeHandle } from 'react';
import { StyleSheet } from 'react-native';
import type { VideoViewProps } from './types';

const CACHE_BYTES = 100 * 1024 * 1024;

/** By default, the cache grows to a gigabyte. Its size can only be set while there is no player. */
const settingCacheSize = setVideoCacheSizeAsync(CACHE_BYTES).catch(() => undefined);

/** A video without controls. It reports its status every second and at each change. */
export const VideoView = (props: VideoViewProps) => (
  <Suspense>
    <Player {...props} />
  </Suspense>
);

function Player({ ref, uri, headers, loop = false, onStatus }: VideoViewProps) {
  use(settingCacheSize);
  // Parts that were played before come from the phone's cache.
  const useCaching = uri.startsWith('http');
  const player = useVideoPlayer({ uri, headers, useCaching }, (newPlayer) => {
    newPlayer.loop = loop;
    newPlayer.timeUpdateEventInterval = 1;
    newPlayer.showNowPlayingNotification = false;
  });
  const report = useEffectEvent((problem?: string) => {
    const { status, currentTime, duration, playing } = player;
    onStatus({
      seconds: currentTime || 0,
      duration: status === 'readyToPlay' ? duration || 0 : 0,
      playing,
      ready: status === 'readyToPlay',
      failed: status === 'error',
      problem,
    });
  });
  useEffect(() => {
    const subscriptions = [
      player.addListener('statusChange', ({ error }) => report(error?.message)),
      player.addListener('timeUpdate', () => report()),
      player.addListener('playingChange', () => report()),
    ];
    report();
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, [player]);
  useImperativeHandle(ref, () => ({
    play: () => player.play(),
    pause: () => player.pause(),
    seekTo: (seconds) => {
      player.currentTime = seconds;
    },
    setRate: (rate) => {
      player.playbackRate = rate;
    },
  }));
  return (
    <View
      player={player}
      nativeControls={false}
      contentFit="contain"
      allowsPictureInPicture={false}
      style={StyleSheet.absoluteFill}
    />
  );
}
