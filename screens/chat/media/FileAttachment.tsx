/*
 * Shows an attachment as a row with an icon for its type, its name and its size, and hands it to
 * `saveAttachment` on a tap. The colours come from `lookOf`, depending on whether the message is
 * the member's own. The name on the screen goes through `safeName` first.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { ChatAttachment } from '@/api/chat';
import { Icon, type IconName } from '@/platform/Icon';
import { humanSize } from './figures';
import { lookOf } from './looks';
import { safeName, saveAttachment } from './saveAttachment';

export interface AttachmentProps {
  attachment: ChatAttachment;
  isMine: boolean;
}

interface FileAttachmentProps extends AttachmentProps {
  /**
   * Without it, a long press has no action of its own.
   */
  onLongPress?: () => void;
}

/** Shows a file. A tap saves it on the phone. */
export function FileAttachment({ attachment, isMine, onLongPress }: FileAttachmentProps) {
  // The defaults apply to undefined, so a file without a type gets the general icon.
  const { sizeBytes = 0, mimeType = '' } = attachment;
  // Stays empty if the file has no name. The label then says "File" and the row "Attachment".
  const fileName = attachment.fileName && safeName(attachment);
  const look = lookOf(isMine);
  const size = humanSize(sizeBytes);
  return (
    <Pressable
      role="button"
      aria-label={`${fileName || 'File'}, ${size}. Tap to save.`}
      onPress={() => void saveAttachment(attachment)}
      onLongPress={onLongPress}
      style={[fileRow.row, { backgroundColor: look.fill }]}
    >
      <View style={[fileRow.tile, { backgroundColor: look.tile }]}>
        <Icon name={glyphOf(mimeType)} size={21} color={look.text} />
      </View>
      <View style={styles.words}>
        {/* Otherwise a long name could hide that the file is an app. */}
        <Text numberOfLines={1} ellipsizeMode="middle" style={[styles.name, { color: look.text }]}>
          {fileName || 'Attachment'}
        </Text>
        <Text style={[styles.size, { color: look.soft }]}>{size}</Text>
      </View>
      <Icon name="download-outline" size={20} color={look.soft} />
    </Pressable>
  );
}

/**
 * Looks for parts of the type, since spreadsheets have several: "application/vnd.ms-excel"
 * contains "excel", and newer formats contain "sheet". Unknown and empty types get the plain
 * document.
 */
function glyphOf(mimeType: string): IconName {
  if (mimeType === 'application/pdf') return 'document-text';
  if (mimeType.startsWith('video/')) return 'videocam';
  return /sheet|excel/.test(mimeType) ? 'grid' : 'document';
}

export const fileRow = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minWidth: 220,
    maxWidth: '100%',
    padding: 10,
    borderRadius: 18,
  },
  tile: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
  },
});

/**
 * `flex` with a `minWidth` of 0 lets a long name give way, so that the download icon keeps its
 * place.
 */
const styles = StyleSheet.create({
  words: { flex: 1, minWidth: 0 },
  name: { fontSize: 15, fontWeight: '600' },
  size: { fontSize: 12.5 },
});
