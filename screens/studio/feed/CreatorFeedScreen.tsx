/*
 * Shows published clips in the shared List. The cached load drives the list's loading state, while
 * a local copy of its data supplies the rows. A card reports a changed like through onLiked, and
 * the screen writes it into the copy, so the new heart and count appear without another read of
 * the feed.
 */
import { type Clip, readClipFeed } from '@/member-frame/data/clips';
import { Button } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import type { ScreenProps } from '@/utils/routes';
import { FeedClip } from './FeedClip';

/** The clips that creators have published, in the server's order. */
export default function CreatorFeedScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useCached('clip feed', () => readClipFeed(), []);
  const [clips, changeClips] = useLocalCopy(load.data);
  // Builds a new array in which the clip with this id is replaced by a merged object; the others
  // keep their identity. The copy stays undefined if nothing has loaded.
  const updateClip = (id: number, changes: Partial<Clip>) =>
    changeClips((previous) =>
      previous?.map((clip) => (clip.id === id ? { ...clip, ...changes } : clip)),
    );
  return (
    <MintPage title="Creator Feed" onBack={onBack} scroll={false}>
      <List
        load={load}
        rows={clips}
        keyOf={({ id }) => id}
        empty={{
          emoji: '🎥',
          title: 'No clips yet',
          hint: 'Be the first creator! Record a clip and it will appear here.',
          action: <Button title="Open Creator Studio" onPress={() => onNavigate('studio')} />,
        }}
      >
        {(clip) => (
          <FeedClip
            clip={clip}
            onLiked={(like) => updateClip(clip.id, like)}
            onOpen={() => onNavigate('studio-clip', { clip })}
          />
        )}
      </List>
    </MintPage>
  );
}
