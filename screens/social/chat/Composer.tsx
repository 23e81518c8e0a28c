import { useRef } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useAction } from '../../../member-frame/kit/useAction';
import { useOnce } from '../../../member-frame/kit/useOnce';
import { GrowingInput } from '../../../platform/GrowingInput';
import { Icon } from '../../../platform/Icon';
import { clientId } from '../../../services/conversation';
import { useDraft } from '../../../services/draft';
import { colors } from '../../../theme/colors';
import { space } from '../../../theme/tokens';
import { LONGEST } from '../../../utils/longest';
import { useStore } from '../../../utils/store';
import type { PolledChat } from './polledChat';

/** Where the member writes. What is typed lives here alone, so that no key press redraws the chat. */
export function Composer({ chat }: { chat: PolledChat }) {
  const { draft, setDraft, lend } = useDraft(chat);
  const isRead = useStore(chat, ({ thread }) => thread !== undefined);
  const lost = useRef<[name: string, text: string]>(undefined);
  const post = useOnce(chat.post, chat.find, undefined, lost);
  const text = draft.trim();

  const sending = useAction(
    async () => {
      // Another text is another message.
      if (lost.current?.[1] !== text) lost.current = undefined;
      const name = lost.current?.[0] ?? clientId('dm');
      const giveBack = lend(true);
      try {
        await post(name, text);
      } catch (error) {
        chat.giveUp(name);
        giveBack(name);
        throw error;
      }
    },
    { alert: 'Failed', failure: 'Could not send' },
  );
  const off = !text || !isRead || sending.busy;
  const send = () => {
    if (!off) void sending.run();
  };

  return (
    <View style={styles.row}>
      <GrowingInput
        aria-label="Message"
        placeholder="Message..."
        placeholderTextColor={colors.text3}
        value={draft}
        onChangeText={(typed) => {
          setDraft(typed);
          chat.typed();
        }}
        multiline
        maxLength={LONGEST.olderMessage}
        returnKeyType="send"
        submitBehavior="submit"
        onSubmitEditing={send}
        style={styles.input}
      />
      <Pressable
        role="button"
        aria-label="Send"
        aria-disabled={off}
        disabled={off}
        onPress={send}
        style={[styles.send, off && styles.off]}
      >
        <Icon name="send" size={20} color={colors.btnInk} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: space.sm },
  input: {
    flex: 1,
    maxHeight: 116,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: 23,
    fontSize: 16,
    lineHeight: 21,
    color: colors.text1,
    backgroundColor: colors.bg3,
  },
  send: {
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 23,
    backgroundColor: colors.btnBg,
  },
  off: { opacity: 0.45 },
});
