import { mediaSource } from '@/api/media';
import type { Clip } from '@/member-frame/data/clips';
import { useAsync } from '@/member-frame/kit/useAsync';
import type { MediaSource } from '@/platform/types';
import { findClipVideo } from '@/services/videos/keptVideos';

/** Returns where a clip's video is: on this phone until it is uploaded. Empty if there is none. */
export function useClipVideo({ id, video_url }: Pick<Clip, 'id' | 'video_url'>): string {
  const hasNoUrl = id > 0 && !video_url;
  const localVideo = useAsync(async () => (hasNoUrl ? findClipVideo(id) : ''), [id, hasNoUrl], {
    neverAgain: true,
  });
  return video_url || localVideo.data || '';
}

export const isOnPhone = (uri: string): boolean => /^(file|blob|content):/.test(uri);

/** Returns the source for a file on this phone or a path on the server. */
export const videoSource = (uri: string): MediaSource | undefined =>
  isOnPhone(uri) ? { uri } : mediaSource(uri);
