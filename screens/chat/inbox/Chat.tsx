/*
 * Joins a chat's row with its swipe actions and its navigation. The same `actions` go to the swipe
 * buttons and to the row's screen reader actions, so both ways run the same code.
 */
import { StyleSheet, View } from 'react-native';
import type { Conversation } from '@/api/chat';
import { c, space } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { ChatRow } from './ChatRow';
import { changeArchived, changeMuted, isGroup } from './chats';
import { SwipeRow } from './SwipeRow';

interface ChatProps {
  chat: Conversation;
  isArchived: boolean;
  go: Navigate;
}

/** Shows one chat in the list. A press opens it, and a swipe shows more actions. */
export function Chat({ chat, isArchived, go }: ChatProps) {
  const { id, isMuted = false, other, memberCount } = chat;
  // Also runs on a long press, so a swipe action and a long press do the same thing.
  const toggleArchived = () => void changeArchived(id, !isArchived);
  const actions = [
    {
      key: 'mute',
      label: isMuted ? 'Unmute' : 'Mute',
      icon: isMuted ? 'notifications' : 'notifications-off',
      bg: c.textSoft,
      // Asks for the opposite of the state in the last render, so a chat without `isMuted` gets
      // muted.
      run: () => void changeMuted(id, !isMuted),
    },
    {
      key: 'archive',
      label: isArchived ? 'Restore' : 'Archive',
      icon: isArchived ? 'arrow-undo' : 'archive',
      bg: c.greenDark,
      run: toggleArchived,
    },
  ] as const;
  const isGroupChat = isGroup(chat);
  // A group is named after its title and a direct chat after the other person. The `??` turns null
  // into undefined, and `peerUserId` is left out entirely when there is no other person.
  const openChat = () =>
    go('community-thread', {
      conversationId: id,
      isGroup: isGroupChat,
      peerName: (isGroupChat ? chat.title : other?.name) ?? undefined,
      peerAvatar: isGroupChat ? chat.avatarUrl : other?.avatarUrl,
      ...(other && { peerUserId: String(other.userId) }),
      memberCount,
    });
  // `isStill` guards only the long press: a slow swipe can last long enough to count as one, and
  // would otherwise archive the chat.
  return (
    <View style={styles.wide}>
      <SwipeRow actions={actions}>
        {(isStill) => (
          <ChatRow
            chat={chat}
            isArchived={isArchived}
            actions={actions}
            onPress={openChat}
            onArchive={() => isStill() && toggleArchived()}
          />
        )}
      </SwipeRow>
    </View>
  );
}

/**
 * Widens the row by `space.lg` on both sides. The same padding inside `ChatRow` moves the content
 * back, so only the background and the swipe buttons reach further out.
 */
const styles = StyleSheet.create({
  wide: { marginHorizontal: -space.lg },
});
