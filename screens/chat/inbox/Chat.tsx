import { StyleSheet, View } from 'react-native';
import type { Conversation } from '../../../api/chat';
import { c, space } from '../../../theme/tokens';
import type { Navigate } from '../../../utils/routes';
import { ChatRow } from './ChatRow';
import { archive, isGroup, mute } from './chats';
import { SwipeRow } from './SwipeRow';

interface ChatProps {
  chat: Conversation;
  archived: boolean;
  go: Navigate;
}

/** Shows one chat in the list. A press opens it, and a swipe shows more actions. */
export function Chat({ chat, archived, go }: ChatProps) {
  const { id, isMuted = false, other, memberCount } = chat;
  const move = () => void archive(id, !archived);
  const actions = [
    {
      key: 'mute',
      label: isMuted ? 'Unmute' : 'Mute',
      icon: isMuted ? 'notifications' : 'notifications-off',
      bg: c.textSoft,
      run: () => void mute(id, !isMuted),
    },
    {
      key: 'archive',
      label: archived ? 'Restore' : 'Archive',
      icon: archived ? 'arrow-undo' : 'archive',
      bg: c.greenDark,
      run: move,
    },
  ] as const;
  const isGroupChat = isGroup(chat);
  const open = () =>
    go('community-thread', {
      conversationId: id,
      isGroup: isGroupChat,
      peerName: (isGroupChat ? chat.title : other?.name) ?? undefined,
      peerAvatar: isGroupChat ? chat.avatarUrl : other?.avatarUrl,
      ...(other && { peerUserId: String(other.userId) }),
      memberCount,
    });
  return (
    <View style={styles.wide}>
      <SwipeRow actions={actions}>
        {(isStill) => (
          <ChatRow
            chat={chat}
            archived={archived}
            actions={actions}
            onPress={open}
            onArchive={() => isStill() && move()}
          />
        )}
      </SwipeRow>
    </View>
  );
}

const styles = StyleSheet.create({
  wide: { marginHorizontal: -space.lg },
});
