/*
 * Renders a growing text field with a send button beside it. The text belongs to the parent: each
 * change goes up through `onChange`, and `onAsk` gets the text untrimmed. The field does not clear
 * itself after sending, so the parent has to empty `value`. With `submitBehavior="submit"`, the
 * return key sends instead of starting a new line, although the field is multiline.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { GrowingInput } from '../../platform/GrowingInput';
import { Icon } from '../../platform/Icon';
import { c, radius, space } from '../../theme/tokens';

interface QuestionFieldProps {
  value: string;
  onChange: (value: string) => void;
  onAsk: (question: string) => void;
  waiting: boolean;
}

export function QuestionField({ value, onChange, onAsk, waiting }: QuestionFieldProps) {
  // Blocks only the button. The return key calls `onAsk` regardless, so `onAsk` itself has to deal
  // with blank text and with a question that is still waiting.
  const off = waiting || value.trim() === '';
  return (
    <View style={styles.row}>
      <GrowingInput
        aria-label="Your question"
        placeholder="Ask about Brivano…"
        placeholderTextColor={c.muted}
        value={value}
        onChangeText={onChange}
        multiline
        maxLength={600}
        returnKeyType="send"
        submitBehavior="submit"
        onSubmitEditing={() => onAsk(value)}
        style={styles.field}
      />
      <Pressable
        role="button"
        aria-label="Send question"
        aria-disabled={off}
        disabled={off}
        onPress={() => onAsk(value)}
        style={[styles.send, off && styles.off]}
      >
        <Icon name="send" size={19} color={c.white} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: space.sm },
  field: {
    flex: 1,
    minHeight: 46,
    maxHeight: 120,
    paddingHorizontal: space.md,
    paddingVertical: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.lg,
    fontSize: 15,
    color: c.text,
    backgroundColor: c.surface,
  },
  send: {
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 23,
    backgroundColor: c.green,
  },
  off: { opacity: 0.5 },
});
