/*
 * Shows the member's other chats in a sheet and forwards one message to the chat that is tapped.
 * The message is also the open switch: the parent opens the picker by setting it and closes it by
 * clearing it. `Chats` loads the conversations and leaves out the one the message is already in.
 * Each row then calls `useForwarding` for its own target, so sends to different chats don't wait
 * for each other.
 */
import { FlatList, Pressable, StyleSheet, Text } from 'react-native';
import { type Conversation, listConversations } from '@/api/chat';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { toMemberText } from '@/member-frame/kit/errorText';
import { Problem } from '@/member-frame/kit/Problem';
import { Sheet } from '@/member-frame/kit/Sheet';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { Icon } from '@/platform/Icon';
import { isBlindTap, useMove } from '@/platform/tapRule';
import { useForwarding } from '@/screens/chat/thread/useForwarding';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { c } from '@/theme/tokens';

interface ForwardPickerProps {
  /** The message to forward. The picker is open unless it is `undefined`. */
  message: ThreadMessage | undefined;
  myId: number;
  /** The chat that contains the message. */
  exceptId: string;
  onClose: () => void;
}

export function ForwardPicker({ message, onClose, ...chatsProps }: ForwardPickerProps) {
  // Once the parent clears `message`, the sheet still needs content while it closes, so the last
  // message is kept here.
  const lastMessage = useLastDefined(message);
  return (
    <Sheet open={message !== undefined} onClose={onClose} title="Forward to" maxHeight="70%">
      {lastMessage && <Chats message={lastMessage} onClose={onClose} {...chatsProps} />}
    </Sheet>
  );
}

interface ChatsProps extends ForwardPickerProps {
  message: ThreadMessage;
}

/** Mounted each time the picker opens, so the chats are loaded again. */
function Chats({ exceptId, ...forwardProps }: ChatsProps) {
  const load = useAsync(() => listConversations(), []);
  useMove(load.loading);
  // Ids are compared as strings because `exceptId` is one: a chat with the number 4 must match
  // '4', or the member could forward into the same chat. Before the first answer the list is
  // simply empty.
  const otherChats = (load.data ?? []).filter(({ id }) => String(id) !== exceptId);
  if (load.loading) return <Text style={styles.note}>Loading…</Text>;
  // Checked before the empty list, since a failed first load also leaves no chats and would
  // otherwise read as having none.
  if (load.error) {
    const text = toMemberText(load.error, 'Could not load your chats.');
    return <Problem text={text} onRetry={load.reload} />;
  }
  if (!otherChats.length)
    return <Text style={styles.note}>No other conversations to forward to.</Text>;
  return (
    <FlatList
      keyboardShouldPersistTaps="handled"
      data={otherChats}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item }) => <Chat chat={item} {...forwardProps} />}
      style={styles.list}
    />
  );
}

interface ChatProps extends Omit<ChatsProps, 'exceptId'> {
  chat: Conversation;
}

function Chat({ chat, message, myId, onClose }: ChatProps) {
  // `||` also skips an empty title. A chat without a title whose other member is Otieno is called
  // "Otieno"; with neither name it is "Chat".
  const title = chat.title || chat.other?.name || 'Chat';
  const target = { id: String(chat.id), title };
  const forwarding = useForwarding(message, target, myId);
  const forward = () => {
    if (isBlindTap()) return;
    // The picker closes without waiting for the send, so a slow connection doesn't hold it open.
    onClose();
    void forwarding.run(message, target);
  };
  return (
    <Pressable
      role="button"
      aria-label={`Forward to ${title}`}
      onPress={forward}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <PersonAvatar
        uri={chat.avatarUrl || chat.other?.avatarUrl}
        name={title}
        size={40}
        isTopic={chat.type === 'group'}
      />
      <Text numberOfLines={1} style={styles.title}>
        {title}
      </Text>
      <Icon name="chevron-forward" size={18} color={c.muted} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  note: { paddingVertical: 24, fontSize: 14.5, textAlign: 'center', color: c.muted },
  list: { flexGrow: 0, flexShrink: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56 },
  pressed: { opacity: 0.6 },
  title: { flex: 1, fontSize: 15.5, fontWeight: '600', color: c.text },
});
