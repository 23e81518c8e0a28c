import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useAction } from '@/member-frame/kit/useAction';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { bvAlert } from '@/services/alert';
import { space } from '@/theme/tokens';
import { MAX_LENGTHS } from '@/utils/maxLengths';

interface Choice<Action> {
  title: string;
  variant: 'danger' | 'secondary' | 'primary';
  action: Action;
  /** The title and text of an alert, if this choice needs a note. */
  noteAlert?: readonly [title: string, words: string];
}

interface DecisionFormProps<Action> {
  id: number;
  /** The name of the entry in messages, such as "the report by Amina". */
  subject: string;
  load: Pick<AsyncState<unknown>, 'data' | 'refresh'>;
  decide: (id: number, action: Action, note: string) => Promise<unknown>;
  /** Loads the queue, to find out whether a decision was made if its reply was lost. */
  loadQueue: () => Promise<readonly { id: number }[]>;
  /** The title of the alert about a failure. */
  alert: string;
  hint: string;
  multiline?: boolean;
  /** Put the usual choice last. */
  choices: readonly [Choice<Action>, Choice<Action>];
  /** The title of the last button while a decision is sent. */
  busyTitle: string;
}

/**
 * The note and the buttons below an entry of a queue. The server removes the entry once it is
 * decided.
 */
export function DecisionForm<Action extends string>(props: DecisionFormProps<Action>) {
  const { id, subject, load, decide, loadQueue, alert, hint, multiline, choices, busyTitle } =
    props;
  const [note, setNote] = useKeptState(`note ${id}`, '');
  // Blocks a second decision until the list has loaded without this entry.
  const [dataAtDecision, setDataAtDecision] = useState<unknown>();
  const deciding = useAction(
    async (rowId: number, action: Action, reason: string) => {
      await decide(rowId, action, reason);
      return 'decided';
    },
    {
      alert,
      once: {
        name: `decision on ${subject} ${id}`,
        // If the reply was lost, a colleague may have made the decision.
        describe: () => [subject, 'decided'],
        check: async (rowId) =>
          (await loadQueue()).some((row) => row.id === rowId) ? undefined : 'decided',
      },
      onDone: () => {
        setDataAtDecision(load.data);
        load.refresh();
      },
    },
  );
  const isBusy = deciding.busy || (dataAtDecision !== undefined && dataAtDecision === load.data);

  function choose({ action, noteAlert }: Choice<Action>): void {
    const reason = note.trim();
    if (noteAlert && reason === '') bvAlert(...noteAlert);
    else void deciding.run(id, action, reason);
  }

  return (
    <View>
      <Field
        label={hint}
        unlabelled
        placeholder={hint}
        multiline={multiline}
        maxLength={MAX_LENGTHS.text}
        count=""
        value={note}
        onChangeText={setNote}
      />
      <View style={styles.buttons}>
        {choices.map((choice, index) => (
          <Button
            key={choice.title}
            title={isBusy && index === 1 ? busyTitle : choice.title}
            variant={choice.variant}
            disabled={isBusy}
            onPress={() => choose(choice)}
            style={styles.button}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm, marginTop: space.sm },
  button: { flexGrow: 1, flexBasis: 120 },
});
