import { FlatList, Pressable, StyleSheet, Text } from 'react-native';
import { type Conversation, listConversations } from '../../../api/chat';
import { PersonAvatar } from '../../../member-frame/cards/PersonAvatar';
import { Sheet } from '../../../member-frame/kit/Sheet';
import { useAsync } from '../../../member-frame/kit/useAsync';
import { Icon } from '../../../platform/Icon';
import { c } from '../../../theme/tokens';

interface ForwardPickerProps {
  visible: boolean;
  /** The chat in which the message stands. */
  exceptId: string;
  onClose: () => void;
  onPick: (conversationId: string, title: string) => void;
}

export function ForwardPicker({ visible, exceptId, onClose, onPick }: ForwardPickerProps) {
  return (
    <Sheet open={visible} onClose={onClose} title="Forward to" most="70%">
      <Chats exceptId={exceptId} onPick={onPick} />
    </Sheet>
  );
}

/** Read anew at each opening. */
function Chats({ exceptId, onPick }: Pick<ForwardPickerProps, 'exceptId' | 'onPick'>) {
  const load = useAsync(() => listConversations(), []);
  const others = (load.data ?? []).filter(({ id }) => String(id) !== exceptId);
  if (load.loading) return <Text style={styles.note}>Loading…</Text>;
  if (!others.length) return <Text style={styles.note}>No other conversations to forward to.</Text>;
  return (
    <FlatList
      data={others}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item }) => <Chat chat={item} onPick={onPick} />}
      style={styles.list}
    />
  );
}

function Chat({ chat, onPick }: { chat: Conversation } & Pick<ForwardPickerProps, 'onPick'>) {
  const title = chat.title || chat.other?.name || 'Chat';
  return (
    <Pressable
      role="button"
      aria-label={`Forward to ${title}`}
      onPress={() => onPick(String(chat.id), title)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <PersonAvatar
        uri={chat.avatarUrl || chat.other?.avatarUrl}
        name={title}
        size={40}
        topic={chat.type === 'group'}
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
