/*
 * Shows the photos of an event, lets the member like them and, where `canAdd` allows it, add more.
 * The event and its photo wall are loaded together, and the photos are then kept in a local copy,
 * so a confirmed like can be written in without another load. Likes that are still being saved
 * live apart from that copy and are laid over it at render. Adding photos is handled by its own
 * hook, which is given a quiet reload of the same data.
 */
import { useRef } from 'react';
import { type FlatList, Pressable, StyleSheet, Text, View } from 'react-native';
import { type EventPhoto, getEventPhotos, likePhoto } from '@/member-frame/data/eventPhotos';
import { Button, EmptyState, Heading, Screen } from '@/member-frame/kit';
import { Gate } from '@/member-frame/kit/Gate';
import { List } from '@/member-frame/kit/List';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { useGated } from '@/member-frame/kit/useGated';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';
import { Icon } from '@/platform/Icon';
import { c, space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { eventIdIn, readEvent, requireEventId, shareEvent } from './event';
import { Recap } from './gallery/Recap';
import { useAddPhotos } from './gallery/useAddPhotos';
import { blocksOf, Wall } from './gallery/Wall';

type Props = Pick<ScreenProps, 'onBack' | 'params'>;
/**
 * Both fields travel as one value because they change together. Liking a photo that shows 4 likes
 * asks for `likedByMe: true, likes: 5`, and taking that back asks for false and 4.
 */
type Like = Pick<EventPhoto, 'likedByMe' | 'likes'>;

/**
 * One shared array instead of a new `[]` at each render, so the local copy is given the same
 * reference until content arrives.
 */
const NO_PHOTOS: EventPhoto[] = [];

/** Shows the photos that members have shared from an event. */
export default function CommunityEventGallery({ params, onBack }: Props) {
  const id = eventIdIn(params);
  const { content, error, retry, load } = useGated('photos', id, readPhotos);
  const [photos, changePhotos] = useLocalCopy(content?.wall.photos ?? NO_PHOTOS);
  // Receives the wanted value, but sends only `likedByMe`. The count in it is a guess for the
  // screen and is not saved.
  const liking = useOptimisticChanges<Like>(async (photoId, { likedByMe }) => {
    try {
      // The reply replaces the guess. If 4 likes were shown as 5 and the reply says 7, because
      // others liked the photo meanwhile, the copy gets 7.
      const { likedByMe: isLiked, likes } = await likePhoto(photoId, likedByMe);
      changePhotos((previous) =>
        previous.map((one) => (one.id === photoId ? { ...one, likedByMe: isLiked, likes } : one)),
      );
    } catch (failure) {
      // The local copy has not been touched at this point, so it still holds the last confirmed
      // like and count for when the pending value is gone.
      showFailure('Could not save', failure);
    }
  });
  const { uploading, add } = useAddPhotos(id, photos, load.reloadQuietly);
  // Lets the effect below scroll the list to the top after an upload. It is null while Gate is
  // shown in place of the list, hence the optional call.
  const list = useRef<FlatList>(null);
  // The line that says that the photos were added is at the top, and the button for them below.
  useEffectWhen(!uploading && load.followsSuccess, () =>
    list.current?.scrollToOffset({ offset: 0 }),
  );
  // Has to stay below all the hooks, since React needs the same hooks to run at each render. No
  // content and no error means that loading has not finished.
  if (error || !content) return <Gate error={error} onRetry={retry} onBack={onBack} />;

  const { event, wall } = content;
  // Each block of photos becomes one row, keyed by the id of its first photo. The tile for adding
  // photos goes into the last block: with 3 blocks, that is index 2. When there are no rows, the
  // `empty` element offers its own button instead.
  const blocks = blocksOf(photos);
  return (
    <Screen scroll={false}>
      <List
        listRef={list}
        load={load}
        rows={blocks}
        keyOf={([first]) => first?.id ?? ''}
        header={
          <>
            <View style={styles.bar}>
              <Pressable role="button" aria-label="Go back" onPress={onBack} style={styles.back}>
                <Icon name="chevron-back" size={22} color={c.green} />
                <Text style={styles.backLabel}>Back</Text>
              </Pressable>
              <Heading level={1} numberOfLines={1} style={styles.title}>
                Event Gallery
              </Heading>
              <Pressable
                role="button"
                aria-label="Share this event"
                onPress={() => shareEvent(event)}
                style={styles.share}
              >
                <Icon name="share-social-outline" size={22} color={c.text} />
              </Pressable>
            </View>
            <Recap event={event} wall={wall} />
          </>
        }
        empty={
          <EmptyState
            icon="images-outline"
            title={
              wall.canAdd
                ? 'No photos yet. Add the ones you took.'
                : 'No photos have been shared from this event yet.'
            }
            action={
              wall.canAdd && (
                <Button
                  title={uploading ? 'Uploading…' : 'Add Photos'}
                  accessibilityLabel="Add photos to this gallery"
                  icon="camera"
                  busy={uploading}
                  onPress={add}
                />
              )
            }
          />
        }
      >
        {(block, index) => (
          <Wall
            photos={block.map((photo) => ({ ...photo, ...liking.pendingValueOf(photo.id) }))}
            isChanging={(photoId) => liking.pendingValueOf(photoId) !== undefined}
            onLike={({ id: photoId, likedByMe, likes }) =>
              void liking.change(photoId, {
                likedByMe: !likedByMe,
                likes: likes + (likedByMe ? -1 : 1),
              })
            }
            addTile={
              wall.canAdd && index === blocks.length - 1 ? { uploading, onPress: add } : undefined
            }
          />
        )}
      </List>
    </Screen>
  );
}

async function readPhotos(id: number) {
  // Comes before the requests, so if it throws, neither is sent and the promise is rejected.
  requireEventId(id);
  // The two reads run side by side. If either fails, the whole read fails, so the photos are not
  // shown without their event.
  const [event, wall] = await Promise.all([readEvent(id), getEventPhotos(id)]);
  return { event, wall };
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: -space.md,
    marginBottom: space.sm,
  },
  back: { flexDirection: 'row', alignItems: 'center', minWidth: 72, minHeight: 44, marginLeft: -6 },
  backLabel: { fontSize: 15, fontWeight: '600', color: c.green },
  title: { flexShrink: 1, fontSize: 18, fontWeight: '800', color: c.text },
  share: { minWidth: 66, minHeight: 44, alignItems: 'flex-end', justifyContent: 'center' },
});
