import type { ChatAttachment } from '../../../api/chat';
import { useLastDefined } from '../../../member-frame/kit/useLastDefined';
import type { ThreadMessage } from '../../../services/threadMessage';
import { isPhoto } from '../media/figures';
import { ImageViewer } from '../media/ImageViewer';

/** The photos that were in the chat when the member tapped one. */
export interface Opened {
  items: ChatAttachment[];
  startIndex: number;
}

export function photosAt(messages: readonly ThreadMessage[], tapped: ChatAttachment): Opened {
  const items = messages.flatMap(({ attachment }) =>
    attachment && isPhoto(attachment) ? attachment : [],
  );
  const index = items.findIndex(({ id }) => id === tapped.id);
  return { items, startIndex: Math.max(0, index) };
}

export function Photos({ opened, onClose }: { opened?: Opened; onClose: () => void }) {
  const lastOpened = useLastDefined(opened);
  return (
    lastOpened && <ImageViewer visible={opened !== undefined} onClose={onClose} {...lastOpened} />
  );
}
