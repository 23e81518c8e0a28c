/*
 * Shows a card with one multiline field and two buttons, and hands the typed text to its parent
 * through `onSubmit`. The text is held by `useKeptState` under the form's title. The form sends
 * nothing and doesn't close itself: the parent does both through the callbacks and `isOpen`.
 */
import { StyleSheet } from 'react-native';
import { Button, Card, Heading, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { mintType } from '@/theme/colors';
import type { HexColor } from '@/theme/palettes';

interface MessageFormProps {
  /** Closing the form keeps what the member has typed. */
  isOpen: boolean;
  title: string;
  placeholder: string;
  submitLabel: string;
  maxLength: number;
  color?: HexColor;
  /**
   * While this is set the submit button reads "Sending..."; the Cancel button doesn't receive it.
   */
  busy: boolean;
  onCancel: () => void;
  /**
   * Receives the text trimmed, so a message of spaces alone arrives as an empty string and the
   * parent decides what to do with it.
   */
  onSubmit: (message: string) => void;
}

export function MessageForm(props: MessageFormProps) {
  const { isOpen, title, placeholder, submitLabel, maxLength, color, busy } = props;
  // Has to stay above the early return: React needs the same hooks in the same order whether the
  // form is open or closed.
  const [message, setMessage] = useKeptState(title, '');
  if (!isOpen) return null;
  return (
    <Card>
      <Heading style={styles.title}>{title}</Heading>
      <Field
        label={title}
        unlabelled
        placeholder={placeholder}
        multiline
        maxLength={maxLength}
        autoFocus
        value={message}
        onChangeText={setMessage}
      />
      <Row style={styles.buttons}>
        <Button title="Cancel" variant="secondary" onPress={props.onCancel} style={styles.cancel} />
        <Button
          title={busy ? 'Sending...' : submitLabel}
          color={color}
          busy={busy}
          onPress={() => props.onSubmit(message.trim())}
          style={styles.submit}
        />
      </Row>
    </Card>
  );
}

const styles = StyleSheet.create({
  title: { ...mintType.name, marginBottom: 10 },
  buttons: { alignItems: 'stretch', gap: 8, marginTop: 12 },
  cancel: { flex: 1 },
  submit: { flex: 2 },
});
