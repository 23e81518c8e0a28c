/*
 * Renders the bar at the top of an open chat: a back button, the picture, the title with a status
 * line, and an options button. The parent passes in the peer and the callbacks, so a press only
 * reports upwards and nothing navigates from here. The status line is the live part: it reads the
 * typing flag from the conversation and the connection state from the chat socket, both through
 * `useStore`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { chatSocket } from '@/api/chatSocket';
import { mediaSource } from '@/api/media';
import { Heading } from '@/member-frame/kit/Heading';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { textStyles } from '@/screens/chat/look';
import type { OpenConversation } from '@/services/chat/conversation';
import { c } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import { type Readable, useStore } from '@/utils/store';
import type { Peer } from './usePeer';

/**
 * Gives the chat socket the `get` and `subscribe` shape that `useStore` reads. It is created once,
 * outside the components, so `Status` passes the same object on each render.
 */
const connection: Readable<ReturnType<typeof chatSocket.getState>> = {
  get: chatSocket.getState,
  subscribe: (listener) => chatSocket.onState(listener),
};

/**
 * Indexed by the socket's state. `idle` and `offline` read the same to the member; a state without
 * an entry here would leave the line blank.
 */
const STATUS_LABELS = {
  ready: 'Connected',
  connecting: 'Connecting…',
  idle: 'Offline',
  offline: 'Offline',
};

interface ThreadHeaderProps {
  conversation: OpenConversation;
  peer: Peer;
  onBack: () => void;
  onProfile: () => void;
  onOptions: () => void;
}

/**
 * The picture calls `onProfile` for groups too; only its label differs. The green background needs
 * a group without an avatar, while a direct chat gets no fallback icon.
 */
export function ThreadHeader(props: ThreadHeaderProps) {
  const { conversation, peer, onBack, onProfile, onOptions } = props;
  const { title, avatar, isGroup } = peer;
  return (
    <View style={styles.header}>
      <Pressable role="button" aria-label="Go back" onPress={onBack} style={styles.button}>
        <Icon name="chevron-back" size={26} color={c.text} />
      </Pressable>
      <Pressable
        role="button"
        aria-label={isGroup ? 'Group info' : `${title}'s profile`}
        onPress={onProfile}
      >
        <Picture
          source={mediaSource(avatar)}
          style={[styles.avatar, isGroup && !avatar && styles.group]}
          fallback={isGroup && <Icon name="people" size={26} color={c.white} />}
        />
      </Pressable>
      <View style={styles.words}>
        <Heading level={1} numberOfLines={1} style={styles.title}>
          {title}
        </Heading>
        <Status conversation={conversation} peer={peer} />
      </View>
      <Pressable
        role="button"
        aria-label={isGroup ? 'Group info' : 'Chat options'}
        onPress={onOptions}
        style={styles.button}
      >
        <Icon name="ellipsis-vertical" size={22} color={c.text} />
      </Pressable>
    </View>
  );
}

/**
 * Subscribes to the connection and the typing status itself, so that the header doesn't render with
 * them.
 */
function Status({ conversation, peer }: Pick<ThreadHeaderProps, 'conversation' | 'peer'>) {
  const isTyping = useStore(conversation, (chatState) => chatState.isTyping);
  const connectionState = useStore(connection);
  const { isGroup, memberCount } = peer;
  // A count of 0 is treated like an unknown one and gives the bare word “members”.
  const memberText = memberCount ? pluralize(memberCount, 'member') : 'members';
  // Typing comes first, then the member count for a group, and the connection only for a direct
  // chat. A group of 3 that nobody is typing in therefore shows its count even when the socket is
  // offline.
  const status = isTyping ? 'typing…' : isGroup ? memberText : STATUS_LABELS[connectionState];
  return (
    <Text numberOfLines={1} style={[styles.status, isTyping && styles.typing]}>
      {conversation.id ? status : ''}
    </Text>
  );
}

/**
 * `words` takes the free width, which keeps the options button at the far edge. The avatar's
 * radius is half its size, 26 of 52, to make a circle.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 6,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
    backgroundColor: c.white,
  },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  avatar: { width: 52, height: 52, borderRadius: 26, backgroundColor: c.greenCircle },
  group: { backgroundColor: c.green },
  words: { flex: 1, gap: 1 },
  title: { ...textStyles.contactName, color: c.text },
  status: { ...textStyles.contactStatus, color: c.muted },
  typing: { color: c.green },
});
