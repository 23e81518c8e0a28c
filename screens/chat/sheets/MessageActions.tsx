/*
 * Builds the menu for one message: a line of reactions and a list of actions that depends on who
 * sent it, whether it reached the server and what it contains. `MessageActions` draws the sheet,
 * while `rowsFor` decides which rows exist and in what order. Copying and saving are started here;
 * the other rows call the parent's handlers directly. Only saving closes the menu by itself, so
 * after any other action the parent has to clear `target`.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import type { ChatAttachment } from '@/api/chat';
import { copyText } from '@/member-frame/kit/copy';
import { Sheet } from '@/member-frame/kit/Sheet';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { Icon, type IconName } from '@/platform/Icon';
import { saveAttachment } from '@/screens/chat/media/saveAttachment';
import { c } from '@/theme/tokens';

/** The message that the menu is about. */
export interface MessageActionTarget {
  id: string;
  /** The signed-in member sent it. */
  isMine: boolean;
  isSticker: boolean;
  /** The message hasn't been sent to the server. */
  isUnsent?: boolean;
  /** The text at the top of the menu. */
  preview: string;
  /** The text that "Copy" copies. */
  body: string;
  attachment?: ChatAttachment;
}

interface MessageActionsProps {
  /** The menu is open unless it is `undefined`. */
  target: MessageActionTarget | undefined;
  onClose: () => void;
  onReact: (emoji: string) => void;
  onSendAgain: () => void;
  onReply: () => void;
  onForward: () => void;
  /** Called with false if the text could not be copied. */
  onCopied: (hasWorked?: boolean) => void;
  onHide: () => void;
  /**
   * If the parent leaves this out, the row is missing even for the member's own messages.
   */
  onDeleteForEveryone?: () => void;
  onReport: () => void;
}

/**
 * Each emoji is the React key, the spoken label and the value given to `onReact`, so none may
 * appear twice.
 */
const REACTIONS = ['👍', '❤️', '😂', '😮', '😢', '🙏'];

/** Lists the actions for a message. */
export function MessageActions({ target, ...handlers }: MessageActionsProps) {
  // Keeps the rows on screen while the menu closes, when `target` is already undefined. Before the
  // menu is first opened there is no last target, and nothing is rendered.
  const lastTarget = useLastDefined(target);
  if (!lastTarget) return null;
  const { preview } = lastTarget;
  return (
    <Sheet open={Boolean(target)} onClose={handlers.onClose} title="Message options" untitled>
      {preview ? (
        <Text numberOfLines={1} style={styles.preview}>
          {preview}
        </Text>
      ) : null}
      {!lastTarget.isUnsent && (
        <View style={styles.reactions}>
          {REACTIONS.map((emoji) => (
            <Pressable
              key={emoji}
              role="button"
              aria-label={`React ${emoji}`}
              onPress={() => handlers.onReact(emoji)}
              style={({ pressed }) => [styles.reaction, pressed && styles.pressed]}
            >
              <Text allowFontScaling={false} style={styles.emoji}>
                {emoji}
              </Text>
            </Pressable>
          ))}
        </View>
      )}
      <ScrollView keyboardShouldPersistTaps="handled" style={styles.rows}>
        {rowsFor(lastTarget, handlers).map(({ icon, label, text, danger, run }) => (
          <Pressable
            key={icon}
            role="button"
            aria-label={label}
            onPress={run}
            style={({ pressed }) => [styles.row, pressed && styles.pressed]}
          >
            <Icon name={icon} size={21} color={danger ? c.red : c.textSoft} />
            <View style={styles.words}>
              <Text style={[styles.label, danger && styles.danger]}>{label}</Text>
              {text && <Text style={styles.text}>{text}</Text>}
            </View>
          </Pressable>
        ))}
      </ScrollView>
    </Sheet>
  );
}

interface ActionRow {
  /**
   * Also the React key of the row, so two rows of one menu must not share an icon.
   */
  icon: IconName;
  label: string;
  text?: string;
  danger?: boolean;
  run: () => void;
}

/**
 * The order of the pushes is the order on screen. The member's own sent photo without text gives
 * Reply, Forward, Save to gallery, Delete for me and, if the handler is there, Delete for
 * everyone.
 */
function rowsFor(
  { isMine, isSticker, isUnsent, body, attachment }: MessageActionTarget,
  handlers: Omit<MessageActionsProps, 'target'>,
): ActionRow[] {
  // A message that the server doesn't have can't be answered or forwarded, so sending it again
  // takes the place of both.
  const rows: ActionRow[] = isUnsent
    ? [{ icon: 'send', label: 'Send again', run: handlers.onSendAgain }]
    : [
        { icon: 'arrow-undo', label: 'Reply', run: handlers.onReply },
        { icon: 'arrow-redo', label: 'Forward', run: handlers.onForward },
      ];
  // An empty body, as a photo without a caption may have, gets no "Copy" row.
  if (body) {
    // Success is reported by calling `onCopied` with no argument, and failure with an explicit
    // false. The menu stays open until the parent reacts.
    const copy = async () =>
      (await copyText(body)) ? handlers.onCopied() : handlers.onCopied(false);
    rows.push({ icon: 'copy', label: 'Copy', run: () => void copy() });
  }
  if (attachment) {
    // A missing type counts as not a photo. "image/jpeg" gives "Save to gallery"; "audio/mp4" or
    // no type gives "Save to device".
    const isPhoto = attachment.mimeType?.startsWith('image/');
    // The save isn't awaited: the menu closes at once and the save carries on without it.
    const save = () => {
      void saveAttachment(attachment);
      handlers.onClose();
    };
    rows.push({
      icon: 'download',
      label: isPhoto ? 'Save to gallery' : 'Save to device',
      run: save,
    });
  }
  // The one row that every message gets. An unsent message has no explanation below it, because
  // nobody else has a copy to mention.
  rows.push({
    icon: 'eye-off',
    label: 'Delete for me',
    text: isUnsent
      ? undefined
      : isMine
        ? 'Removes it from your view. They keep their copy.'
        : 'Removes it from your view only.',
    run: handlers.onHide,
  });
  // Members can report only what others sent. Their own messages go to the `else` branch, which
  // needs both the handler and a message that was sent.
  if (!isMine) {
    rows.push({
      icon: 'flag',
      label: isSticker ? 'Report sticker' : 'Report message',
      text: 'Sends it to staff. Nothing is removed automatically.',
      danger: true,
      run: handlers.onReport,
    });
  } else if (handlers.onDeleteForEveryone && !isUnsent) {
    rows.push({
      icon: 'trash',
      label: 'Delete for everyone',
      text: 'Removes it from this chat for everybody.',
      danger: true,
      run: handlers.onDeleteForEveryone,
    });
  }
  return rows;
}

const styles = StyleSheet.create({
  preview: { marginBottom: 10, fontSize: 13.5, color: c.muted },
  reactions: { flexDirection: 'row', justifyContent: 'space-between', marginBottom: 6 },
  reaction: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: c.chip,
  },
  emoji: { fontSize: 22 },
  pressed: { opacity: 0.6 },
  rows: { flexGrow: 0, flexShrink: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 14, minHeight: 48, paddingVertical: 6 },
  words: { flex: 1 },
  label: { fontSize: 15.5, fontWeight: '600', color: c.text },
  danger: { color: c.red },
  text: { marginTop: 1, fontSize: 12.5, lineHeight: 17, color: c.muted },
});
