import type { ChatAttachment } from '../../../api/chat';
import { AudioAttachment } from './AudioAttachment';
import { FileAttachment } from './FileAttachment';
import { isPhoto } from './figures';
import { ImageAttachment } from './ImageAttachment';

interface MediaBubbleProps {
  att: ChatAttachment;
  /** The signed-in member sent it. */
  mine: boolean;
  onOpenImage?: (att: ChatAttachment) => void;
  /** Only for photos. With other attachments, the component around them handles a long press. */
  onLongPress?: () => void;
}

/** Shows the attachment of a message: a photo, a voice note, or a file to save. */
export function MediaBubble({ att, mine, onOpenImage, onLongPress }: MediaBubbleProps) {
  const { id, mimeType = '' } = att;
  if (isPhoto(att)) {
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
