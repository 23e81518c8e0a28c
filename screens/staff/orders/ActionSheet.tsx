/*
 * Asks staff for the text that an order action needs, in a sheet that slides over the screen. The
 * parent owns the pending action: setting it opens the sheet and clearing it closes it.
 * `ActionSheet` finds the question for that action and gives it to `AnswerForm`, which keeps the
 * typed text. The trimmed answer goes back up through `onConfirm`, joined there by the name of the
 * action.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, Sheet } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import type { AdminOrderRecord } from '@/screens/staff/calls';
import { space } from '@/theme/tokens';
import { orderActionOf, type Question } from './actions';

interface PendingAction {
  order: AdminOrderRecord;
  action: string;
}

interface ActionSheetProps {
  /** The sheet is open while this is set. */
  pending: PendingAction | undefined;
  busy: boolean;
  onClose: () => void;
  onConfirm: (action: string, answer: string) => void;
}

/** Asks for the code, the reason or the reference that an action needs. */
export function ActionSheet({ pending, busy, onClose, onConfirm }: ActionSheetProps) {
  // `open` follows `pending`, but the content follows the last action that was set, so the title
  // and form don't vanish when the parent clears `pending`.
  const current = useLastDefined(pending);
  if (!current) return null;
  const { order, action } = current;
  const { question } = orderActionOf(action);
  // An action without a question, such as `ready`, shows nothing here even while it is pending.
  if (!question) return null;
  return (
    <Sheet
      open={pending !== undefined}
      onClose={onClose}
      title={question.title}
      hint={question.hint(order)}
      scroll
    >
      <AnswerForm
        key={`${order.id} ${action}`}
        question={question}
        action={action}
        busy={busy}
        onClose={onClose}
        onConfirm={(answer) => onConfirm(action, answer)}
      />
    </Sheet>
  );
}

interface AnswerFormProps {
  question: Question;
  action: string;
  busy: boolean;
  onClose: () => void;
  onConfirm: (answer: string) => void;
}

function AnswerForm({ question, action, busy, onClose, onConfirm }: AnswerFormProps) {
  // `ActionSheet` keys this form by order id and action, so text typed for one order or action is
  // never carried over to another.
  const [text, setText] = useState('');
  // An answer of only spaces becomes '' and keeps the confirm button disabled.
  const answer = text.trim();
  return (
    <>
      <Field
        label={question.title}
        unlabelled
        autoFocus
        value={text}
        onChangeText={setText}
        maxLength={question.maxLength}
        keyboardType={question.keyboardType}
      />
      <View style={styles.buttons}>
        <Button title="Back" variant="secondary" onPress={onClose} style={styles.button} />
        <Button
          title={busy ? 'Saving…' : orderActionOf(action).label}
          variant={action === 'cancel' ? 'danger' : 'primary'}
          disabled={answer === ''}
          busy={busy}
          onPress={() => onConfirm(answer)}
          style={styles.button}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space.sm, marginTop: space.md },
  button: { flex: 1 },
});
