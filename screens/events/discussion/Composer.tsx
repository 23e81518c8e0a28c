/*
 * Renders a row of ready-made phrases, a text field and a send button for one conversation. Typing
 * and pressing a phrase both go through change, and the keyboard's submit and the button both go
 * through send. The last failed text post is given to useMessageDraft, which puts its text back
 * into the field, so a failed post can be corrected or sent again from here.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { GrowingInput } from '@/platform/GrowingInput';
import { Icon } from '@/platform/Icon';
import { keepsKeyboard } from '@/platform/keepsKeyboard';
import { Touch } from '@/platform/Touch';
import type { OpenConversation } from '@/services/chat/conversation';
import { useMessageDraft } from '@/services/chat/draft';
import { c, radius, space } from '@/theme/tokens';
import { useStore } from '@/utils/store';
import { withPhrase } from '@/utils/typed';

/**
 * The whole list also goes to withPhrase, together with the draft and the pressed phrase. A press
 * fills the field but doesn't send.
 */
const PROMPTS = [
  'What should I bring?',
  'Anyone travelling from town?',
  'What time are people arriving?',
  'First time here — any tips?',
];

/**
 * The field in which the member writes. Its text is stored only here, so that typing doesn't render
 * the whole feed.
 */
export function Composer({ conversation }: { conversation: OpenConversation }) {
  // Posts with an attachment are skipped, because this field can hold nothing but text. The result
  // is undefined if no text post has failed.
  const unsentPost = useStore(conversation, (state) =>
    state.messages.findLast(({ failed, attachment }) => failed && !attachment),
  );
  // If earlierId equals the clientMessageId of the unsent post, the draft stands for that post.
  // Both change and send rely on this link.
  const { draft, earlierId, setDraft } = useMessageDraft(conversation, unsentPost);
  const [sending, setSending] = useState(false);
  // The trimmed text is used for the check and for sending, while the field keeps the draft as
  // typed. Otherwise a space typed after a word would vanish at once.
  const text = draft.trim();
  const isDisabled = !text || sending;

  const change = (typed: string) => {
    setDraft(typed);
    // Remove the unsent post while it is being changed, or it would be sent automatically once the
    // connection is back.
    if (unsentPost && unsentPost.clientMessageId === earlierId) conversation.remove(unsentPost.id);
  };
  const send = async () => {
    // The field's onSubmitEditing calls send without regard to the button's disabled state, so
    // blank text and a second send during the first have to be stopped here too.
    if (isDisabled) return;
    setSending(true);
    // Clearing before the wait keeps whatever the member types during the request; clearing after
    // it would wipe that. The text and earlierId of this render are still the ones sent below.
    setDraft('');
    await conversation.send(text, earlierId);
    setSending(false);
  };
  return (
    <View style={styles.footer}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.prompts}
      >
        {PROMPTS.map((prompt) => (
          <Touch
            key={prompt}
            role="button"
            aria-label={prompt}
            hitSlop={4}
            onPress={() => change(withPhrase(draft, prompt, PROMPTS))}
            style={styles.prompt}
          >
            <Text style={styles.promptLabel}>{prompt}</Text>
          </Touch>
        ))}
      </ScrollView>
      <View style={styles.row}>
        <GrowingInput
          aria-label="Message"
          placeholder="Say something…"
          placeholderTextColor={c.muted}
          value={draft}
          onChangeText={change}
          onSubmitEditing={() => void send()}
          multiline
          style={styles.input}
        />
        <Pressable
          {...keepsKeyboard}
          role="button"
          aria-label="Send"
          aria-disabled={isDisabled}
          disabled={isDisabled}
          onPress={() => void send()}
          style={[styles.send, isDisabled && styles.off]}
        >
          <Icon name="send" size={19} color={c.white} />
        </Pressable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: {
    gap: space.sm,
    paddingVertical: space.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: c.border,
    backgroundColor: c.white,
  },
  prompts: { gap: space.sm, paddingHorizontal: space.md },
  prompt: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 13,
    borderRadius: radius.pill,
    backgroundColor: c.greenSoft,
  },
  promptLabel: { fontSize: 13, fontWeight: '600', color: c.greenDark },
  row: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: space.sm,
    paddingHorizontal: space.md,
  },
  input: {
    flex: 1,
    maxHeight: 110,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: 23,
    fontSize: 16,
    lineHeight: 21,
    color: c.text,
    backgroundColor: c.chip,
  },
  send: {
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 23,
    backgroundColor: c.green,
  },
  off: { opacity: 0.45 },
});
