/*
 * Draws the bar above a chat, with the name, the other member's presence and the buttons. The
 * presence comes straight from the chat's store, while everything else is passed in, so polling
 * results reach `Status` without rendering the bar again.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Heading } from '@/member-frame/kit/Heading';
import { Icon } from '@/platform/Icon';
import { Avatar } from '@/screens/social/messages/Avatar';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useStore } from '@/utils/store';
import type { PolledChat } from './polledChat';

interface HeaderProps {
  chat: PolledChat;
  name: string;
  isGroup: boolean;
  onBack: () => void;
  /**
   * Unlike the options, this button is there in each chat.
   */
  onBattles: () => void;
  /** Undefined if there are no options. */
  onOptions?: () => void;
}

/**
 * Leaves the options button out altogether if there is no handler, instead of showing one that
 * does nothing.
 */
export function Header({ chat, name, isGroup, onBack, onBattles, onOptions }: HeaderProps) {
  return (
    <View style={styles.header}>
      <Pressable role="button" aria-label="Go back" onPress={onBack} style={styles.button}>
        <Icon name="chevron-back" size={25} color={colors.text1} />
      </Pressable>
      <Avatar name={name} isGroup={isGroup} size={42} />
      <View style={styles.words}>
        <Heading level={1} numberOfLines={1} style={styles.name}>
          {name}
        </Heading>
        <Status chat={chat} />
      </View>
      <Pressable role="button" aria-label="Battles" onPress={onBattles} style={styles.button}>
        <Text allowFontScaling={false} style={styles.swords}>
          ⚔️
        </Text>
      </Pressable>
      {onOptions && (
        <Pressable role="button" aria-label="Options" onPress={onOptions} style={styles.button}>
          <Icon name="ellipsis-vertical" size={21} color={colors.text1} />
        </Pressable>
      )}
    </View>
  );
}

/** A component of its own, so that only this text renders again when the other member types. */
function Status({ chat }: { chat: PolledChat }) {
  // Each selector picks one boolean, so a new message in the same store doesn't concern this text.
  const isTyping = useStore(chat, (state) => state.isTyping);
  const isOnline = useStore(chat, (state) => state.isOnline);
  // Typing counts as present by itself, because the online mark isn't updated by polling and may
  // be out of date. The text below puts typing first for the same reason.
  const isPresent = isTyping || isOnline;
  return (
    <Text numberOfLines={1} style={[styles.status, isPresent && styles.there]}>
      {isTyping ? 'typing...' : isOnline ? 'online' : 'tap for info'}
    </Text>
  );
}

/**
 * `words` takes the space between the fixed 44-wide buttons. Its `minWidth` of 0 lets it shrink,
 * so a long name is cut off and doesn't push them out.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 4,
    paddingVertical: space.sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
    backgroundColor: colors.bg1,
  },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  words: { flex: 1, minWidth: 0, marginLeft: space.sm + 2 },
  name: mintType.h3,
  status: { fontSize: 13, color: colors.text3 },
  there: { color: colors.greenVal },
  swords: { fontSize: 20 },
});
