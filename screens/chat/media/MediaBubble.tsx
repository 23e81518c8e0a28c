import type { ChatAttachment } from '../../../api/chat';
import { AudioAttachment } from './AudioAttachment';
import { FileAttachment } from './FileAttachment';
import { ImageAttachment } from './ImageAttachment';

interface MediaBubbleProps {
  att: ChatAttachment;
  /** The signed-in member sent it. */
  mine: boolean;
  onOpenImage?: (att: ChatAttachment) => void;
  /** For photos; the others leave a long press to what stands around them. */
  onLongPress?: () => void;
}

/** What was sent with a message: a photo, a sound that plays, or a file to save. */
export function MediaBubble({ att, mine, onOpenImage, onLongPress }: MediaBubbleProps) {
  const { id, mimeType = '' } = att;
  if (mimeType.startsWith('image/')) {
    return (
      <ImageAttachment
        key={id}
        att={att}
        mine={mine}
        onOpen={onOpenImage}
        onLongPress={onLongPress}
      />
    );
  }
  if (mimeType.startsWith('audio/')) return <AudioAttachment key={id} att={att} mine={mine} />;
  return <FileAttachment att={att} mine={mine} />;
}
