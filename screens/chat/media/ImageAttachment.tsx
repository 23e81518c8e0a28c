/*
 * Draws a photo inside a chat message, in a box whose height comes from the attachment's data and
 * not from the loaded picture. The hook for the attachment's copy decides what shows: a spinner
 * until there is a `uri`, then the picture, or a plain row once the copy is refused. A tap on the
 * photo opens it if the parent passed a handler and saves it otherwise, while the button in the
 * corner saves in both cases.
 */
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import type { ChatAttachment } from '@/api/chat';
import { Icon } from '@/platform/Icon';
import { RemoteImage } from '@/platform/RemoteImage';
import { Touch } from '@/platform/Touch';
import { useAttachmentCopy } from '@/services/chat/attachments';
import { c } from '@/theme/tokens';
import { fileRow } from './FileAttachment';
import { lookOf } from './looks';
import { saveAttachment } from './saveAttachment';

const WIDTH = 232;
/**
 * Without these limits, a photo of 4000 x 1000 would be a strip 58 high, and one of 1000 x 3000
 * would be 696 high.
 */
const [MIN_HEIGHT, MAX_HEIGHT] = [120, 300];

interface ImageAttachmentProps {
  attachment: ChatAttachment;
  isMine: boolean;
  /** If it is missing, a tap saves the photo. */
  onOpen?: (attachment: ChatAttachment) => void;
  onLongPress?: () => void;
}

export function ImageAttachment({ attachment, isMine, onOpen, onLongPress }: ImageAttachmentProps) {
  const { uri, isRefused, onShown, onShowFailed } = useAttachmentCopy(attachment.id);
  // This return has to stay below the hook, because React needs the same hooks to run at each
  // render.
  if (isRefused) return <UnavailableImage isMine={isMine} />;
  const save = () => void saveAttachment(attachment);
  return (
    <View style={[styles.box, { height: heightOf(attachment) }]}>
      <Pressable
        role="button"
        aria-label={onOpen ? 'Photo. Tap to view.' : 'Photo. Tap to save.'}
        onPress={() => (onOpen ? onOpen(attachment) : save())}
        onLongPress={onLongPress}
        delayLongPress={350}
        style={styles.photo}
      >
        {uri ? (
          <RemoteImage source={{ uri }} fit="cover" onLoad={onShown} onError={onShowFailed} />
        ) : (
          <ActivityIndicator color={c.green} />
        )}
      </Pressable>
      <Touch
        role="button"
        aria-label="Download photo"
        hitSlop={8}
        onPress={save}
        style={styles.download}
      >
        <Icon name="download-outline" size={18} color={c.white} />
      </Touch>
    </View>
  );
}

/** Returns the height before the photo has loaded, so that nothing moves when it appears. */
function heightOf({ width, height }: ChatAttachment): number {
  // A missing or zero side can't give a ratio, so 0.75 stands in. That makes 232 / 0.75, about
  // 309, which the upper limit cuts to 300.
  const ratio = width && height ? width / height : 0.75;
  return Math.min(Math.max(WIDTH / ratio, MIN_HEIGHT), MAX_HEIGHT);
}

/**
 * Borrows the row and tile of a file attachment, but has nothing to press: no tap, long press or
 * download.
 */
function UnavailableImage({ isMine }: { isMine: boolean }) {
  const look = lookOf(isMine);
  return (
    <View style={[fileRow.row, { backgroundColor: look.fill }]}>
      <View style={[fileRow.tile, { backgroundColor: look.tile }]}>
        <Icon name="image-outline" size={21} color={look.text} />
      </View>
      <Text style={[styles.unavailable, { color: look.text }]}>Image unavailable</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { width: WIDTH, maxWidth: '100%' },
  photo: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: 16,
    backgroundColor: c.chip,
  },
  download: {
    position: 'absolute',
    right: 8,
    bottom: 8,
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 16,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  unavailable: { flex: 1, fontSize: 15 },
});
