/*
 * Renders the messages of a conversation as a list of posts and follows the conversation's changes
 * through useStore. A notice stands at the top, joined by a line of encouragement while there are
 * no messages, and a link to the chat stands at the bottom.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { MessageList } from '@/member-frame/kit/MessageList';
import { Icon } from '@/platform/Icon';
import type { OpenConversation } from '@/services/chat/conversation';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { c, radius, space } from '@/theme/tokens';
import { useStore } from '@/utils/store';
import { Post } from './Post';

interface FeedProps {
  conversation: OpenConversation;
  /**
   * Called when the link below the posts is pressed. The parent decides where it leads.
   */
  onOpenChat: () => void;
}

/** Shows the posts of an event. */
export function Feed({ conversation, onOpenChat }: FeedProps) {
  // The rows and the check for an empty feed both use this one array, so the line "Nobody has said
  // anything yet" goes away in the same render that shows the first post.
  const messages = useStore(conversation, (state) => state.messages);
  // An own post with the clientMessageId "m_1" has the key "m_1" both while its id is -1 and after
  // the server has made it 5, so its row isn't mounted anew. Other posts, and own ones without a
  // clientMessageId, use their id as a string.
  return (
    <MessageList
      messages={messages}
      keyOf={keyOf}
      isOwn={({ mine }) => mine}
      bottom={<ToChat onPress={onOpenChat} />}
      top={
        <>
          <View style={styles.notice}>
            <Icon name="chatbubbles-outline" size={20} color={c.greenDark} />
            <Text style={styles.noticeText}>
              Share ideas, ask questions and get to know the people coming. Be respectful and keep
              it about the event.
            </Text>
          </View>
          {messages.length === 0 && (
            <Text style={styles.nothing}>Nobody has said anything yet. Start it off.</Text>
          )}
        </>
      }
    >
      {(post) => <Post post={post} />}
    </MessageList>
  );
}

/** Returns a key that doesn't change when the server gives a post its id. */
const keyOf = ({ id, mine, clientMessageId }: ThreadMessage): string =>
  (mine && clientMessageId) || String(id);

/**
 * The whole row is one button. It has no label of its own, so screen readers take its name from
 * the text inside.
 */
function ToChat({ onPress }: { onPress: () => void }) {
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.link, pressed && styles.pressed]}
    >
      <Icon name="chatbubble-ellipses-outline" size={18} color={c.green} />
      <Text style={styles.linkLabel}>Open in Chat for photos, files and voice notes</Text>
      <Icon name="chevron-forward" size={16} color={c.green} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    gap: space.sm,
    marginBottom: space.sm,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  noticeText: { flex: 1, fontSize: 14, lineHeight: 20, color: c.textSoft },
  nothing: { marginVertical: space.lg, fontSize: 14, textAlign: 'center', color: c.muted },
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 48,
    marginTop: space.md,
    paddingHorizontal: space.md,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  pressed: { opacity: 0.7 },
  linkLabel: { flex: 1, paddingVertical: 8, fontSize: 14, fontWeight: '600', color: c.greenDark },
});
