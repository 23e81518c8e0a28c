import { useVideoPlayer, VideoView as View } from 'expo-video';
import { useEffect, useEffectEvent, useImperativeHandle } from 'react';
import { StyleSheet } from 'react-native';
import type { VideoViewProps } from './types';

/** A video without controls. It reports once a second and at each change. */
export function VideoView({ ref, uri, headers, loop = false, onStatus }: VideoViewProps) {
  const player = useVideoPlayer({ uri, headers }, (made) => {
    made.loop = loop;
    made.timeUpdateEventInterval = 1;
    made.showNowPlayingNotification = false;
  });
  const tell = useEffectEvent((problem?: string) => {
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
    const following = [
      player.addListener('statusChange', ({ error }) => tell(error?.message)),
      player.addListener('timeUpdate', () => tell()),
      player.addListener('playingChange', () => tell()),
    ];
    tell();
    return () => {
      for (const one of following) one.remove();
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
