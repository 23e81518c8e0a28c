/*
 * Collects the photos of a chat for a full-screen viewer and shows them, starting at the tapped
 * one. The result of photosAt is a list made at the time of the tap, which the caller passes to
 * Photos to open the viewer and clears to close it.
 */
import type { ChatAttachment } from '@/api/chat';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { isPhoto } from '@/screens/chat/media/figures';
import { ImageViewer } from '@/screens/chat/media/ImageViewer';
import type { ThreadMessage } from '@/services/chat/threadMessage';

/** The photos that were in the chat when the member tapped one. */
export interface OpenedPhotos {
  items: ChatAttachment[];
  startIndex: number;
}

export function photosAt(
  messages: readonly ThreadMessage[],
  tappedPhoto: ChatAttachment,
): OpenedPhotos {
  // Returning an empty array makes flatMap drop messages without a photo, so startIndex counts
  // photos, not messages.
  const items = messages.flatMap(({ attachment }) =>
    attachment && isPhoto(attachment) ? attachment : [],
  );
  const index = items.findIndex(({ id }) => id === tappedPhoto.id);
  // The second of three photos gives 1. If the tapped one isn't found, -1 becomes 0 and the viewer
  // starts at the first.
  return { items, startIndex: Math.max(0, index) };
}

export function Photos({ photos, onClose }: { photos?: OpenedPhotos; onClose: () => void }) {
  // Keeps the last photos after `photos` is cleared, so that the viewer stays mounted with its
  // content and is told to hide through `visible`.
  const lastPhotos = useLastDefined(photos);
  return (
    lastPhotos && <ImageViewer visible={photos !== undefined} onClose={onClose} {...lastPhotos} />
  );
}
