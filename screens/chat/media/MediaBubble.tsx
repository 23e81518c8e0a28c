import type { ChatAttachment } from '@/api/chat';
import { AudioAttachment } from './AudioAttachment';
import { FileAttachment } from './FileAttachment';
import { isPhoto } from './figures';
import { ImageAttachment } from './ImageAttachment';

interface MediaBubbleProps {
  attachment: ChatAttachment;
  /** The signed-in member sent it. */
  isMine: boolean;
  onOpenImage?: (attachment: ChatAttachment) => void;
  /** For photos and files. With voice notes, the component around them handles a long press. */
  onLongPress?: () => void;
}

/** Shows the attachment of a message: a photo, a voice note, or a file to save. */
export function MediaBubble({ attachment, isMine, onOpenImage, onLongPress }: MediaBubbleProps) {
  const { id, mimeType = '' } = attachment;
  if (isPhoto(attachment)) {
    return (
      <ImageAttachment
        key={id}
        attachment={attachment}
        isMine={isMine}
        onOpen={onOpenImage}
        onLongPress={onLongPress}
      />
    );
  }
  if (mimeType.startsWith('audio/'))
    return <AudioAttachment key={id} attachment={attachment} isMine={isMine} />;
  return <FileAttachment attachment={attachment} isMine={isMine} onLongPress={onLongPress} />;
}
