/*
 * Shows the messages that came in through one link and lets the member react to them or share
 * them. The inbox is read by its token and goes into a local copy, so that a confirmed reaction
 * can be written into one message without another read. Until then, the pending reaction is the
 * one on show, ahead of the stored one. If the server doesn't accept a reaction, the inbox is
 * loaded again.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import {
  reactToSpill,
  readSpillInbox,
  type SpillMessage,
  shareSpill,
  shareSpillMessage,
} from '@/member-frame/data/spills';
import { Button, Card } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pressedState } from '@/member-frame/kit/pressed';
import { useCached } from '@/member-frame/kit/useCached';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'onBack'> & { token: string };

/**
 * Each pair holds the key that goes to the server and the glyph on the button. The key is also
 * compared with the stored reaction and read aloud, as in "React: heart", so changing one affects
 * all three.
 */
const REACTIONS = [
  ['heart', '❤️'],
  ['laugh', '😂'],
  ['wow', '😮'],
  ['fire', '🔥'],
] as const;

/** Lists the anonymous messages that friends sent through one link. */
export default function SpillsInboxScreen({ token, onBack }: Props) {
  // The token is in the dependencies because the read uses it: another link needs another read.
  const load = useCached('spill', () => readSpillInbox(token), [token]);
  const [inbox, changeInbox] = useLocalCopy(load.data);
  // Pending changes are kept by message id, so reactions to two messages don't overwrite each
  // other. An empty reaction stands for a removed one.
  const reacting = useOptimisticChanges<string>(async (id, reaction) => {
    try {
      // The request takes a numeric id, and undefined in place of an empty reaction. Removing the
      // reaction from message "12" therefore calls reactToSpill(12, undefined).
      await reactToSpill(Number(id), reaction || undefined);
      // Runs after the request has succeeded, so the copy holds confirmed reactions. It starts
      // from the previous inbox, not from the one in this render, which may be out of date by the
      // time the reply arrives. An inbox that isn't loaded stays as it is.
      changeInbox(
        (previous) =>
          previous && {
            ...previous,
            messages: previous.messages.map((one) => (one.id === id ? { ...one, reaction } : one)),
          },
      );
    } catch {
      // The member sees no error message here. Loading again brings back what the server has
      // stored.
      load.refresh();
    }
  });
  const share = () => {
    // The empty list offers this action too, so it has to cope with an inbox that isn't there yet.
    if (inbox) void shareSpill(inbox);
  };
  // The pending reaction is joined to the stored one with ?? because an empty text is a valid
  // pending value. If a member removes "fire", the pending '' must win; with || the old "fire"
  // would stay highlighted until the reply. The subtitle counts `total`, not the rows in the list.
  return (
    <MintPage
      title={inbox?.prompt || 'Messages'}
      subtitle={inbox && pluralize(inbox.total, 'message')}
      onBack={onBack}
      right={inbox && <Button title="Share" variant="secondary" onPress={share} />}
      scroll={false}
    >
      <List
        load={load}
        rows={inbox?.messages}
        keyOf={({ id }) => id}
        failure={{ text: toMemberText(load.error, 'Could not load your messages.') }}
        empty={{
          emoji: '📬',
          title: 'No messages yet',
          hint: 'Share your link and wait for the spills!',
          action: <Button title="Share Link" onPress={share} />,
        }}
      >
        {(message) => (
          <MessageCard
            message={message}
            reaction={reacting.pendingValueOf(message.id) ?? message.reaction}
            onReact={(reaction) => void reacting.change(message.id, reaction)}
            onShare={() => void shareSpillMessage(token, message.message)}
          />
        )}
      </List>
    </MintPage>
  );
}

interface MessageCardProps {
  message: SpillMessage;
  /**
   * May be undefined or empty. Neither equals a key in REACTIONS, so no button is highlighted.
   */
  reaction: string | undefined;
  /** Called with an empty text to remove the reaction. */
  onReact: (reaction: string) => void;
  /**
   * Shares this one message, while the button at the top of the page shares the spill itself.
   */
  onShare: () => void;
}

/**
 * Keeps no state: the highlight follows from `reaction`, and a press is only reported to the
 * parent. With "fire" chosen, pressing fire reports '' and removes it, while pressing heart
 * reports "heart" and replaces it.
 */
function MessageCard({ message, reaction, onReact, onShare }: MessageCardProps) {
  return (
    <Card>
      <View style={styles.head}>
        <Text aria-hidden allowFontScaling={false} style={styles.avatar}>
          ?
        </Text>
        <View style={styles.words}>
          <Text selectable style={styles.message}>
            {withoutGaps(message.message)}
          </Text>
          <Text style={styles.time}>{message.created}</Text>
        </View>
      </View>
      <View style={styles.actions}>
        {REACTIONS.map(([key, glyph]) => (
          <Pressable
            key={key}
            role="button"
            aria-label={`React: ${key}`}
            {...pressedState(key === reaction)}
            onPress={() => onReact(key === reaction ? '' : key)}
            style={[styles.reaction, key === reaction && styles.chosen]}
          >
            <Text allowFontScaling={false} style={styles.glyph}>
              {glyph}
            </Text>
          </Pressable>
        ))}
        <Button title="Share" variant="secondary" onPress={onShare} style={styles.share} />
      </View>
    </Card>
  );
}

/**
 * The avatar's line height equals its height of 38, which centres the question mark, and its
 * radius is half of that, which makes a circle. Both depend on text that doesn't scale with the
 * system font. In the actions, the automatic left margin pushes the Share button to the far end.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: 12 },
  avatar: {
    width: 38,
    height: 38,
    borderRadius: 19,
    overflow: 'hidden',
    fontSize: 18,
    fontWeight: '800',
    lineHeight: 38,
    textAlign: 'center',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
  words: { flex: 1, minWidth: 0 },
  message: { fontSize: 16, lineHeight: 23, color: colors.text1 },
  time: { marginTop: 4, fontSize: 13, color: colors.text3 },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 6,
    marginTop: space.sm,
  },
  reaction: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: 'transparent',
    borderRadius: 22,
  },
  chosen: { borderColor: colors.green, backgroundColor: colors.greenBg },
  glyph: { fontSize: 21 },
  share: { marginLeft: 'auto' },
});
