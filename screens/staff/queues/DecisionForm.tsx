import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '../../../member-frame/kit';
import { Field } from '../../../member-frame/kit/forms/Field';
import { useFormDraft } from '../../../member-frame/kit/forms/useFormDraft';
import { useAction } from '../../../member-frame/kit/useAction';
import type { AsyncState } from '../../../member-frame/kit/useAsync';
import { bvAlert } from '../../../services/alert';
import { space } from '../../../theme/tokens';
import { LONGEST } from '../../../utils/longest';

interface Choice<Action> {
  title: string;
  variant: 'danger' | 'secondary' | 'primary';
  action: Action;
  /** The title and text of an alert, if this choice needs a note. */
  asks?: readonly [title: string, words: string];
}

interface DecisionFormProps<Action> {
  id: number;
  /** The name of the entry in messages, such as "the report by Amina". */
  what: string;
  load: Pick<AsyncState<unknown>, 'data' | 'refresh'>;
  decide: (id: number, action: Action, note: string) => Promise<unknown>;
  /** Loads the queue, to find out whether a decision was made if its reply was lost. */
  waiting: () => Promise<readonly { id: number }[]>;
  /** The title of the alert about a failure. */
  failed: string;
  hint: string;
  multiline?: boolean;
  /** Put the usual choice last. */
  choices: readonly [Choice<Action>, Choice<Action>];
  /** The title of the last button while a decision is sent. */
  sending: string;
}

/**
 * The note and the buttons below an entry of a queue. The server removes the entry once it is
 * decided.
 */
export function DecisionForm<Action extends string>(props: DecisionFormProps<Action>) {
  const { id, what, load, decide, waiting, failed, hint, multiline, choices, sending } = props;
  const [{ note }, write] = useFormDraft(`note ${id}`, () => ({ note: '' }));
  // Blocks a second decision until the list has loaded without this entry.
  const [decidedIn, setDecidedIn] = useState<unknown>();
  const deciding = useAction(
    async (rowId: number, action: Action, why: string) => {
      await decide(rowId, action, why);
      return 'decided';
    },
    {
      alert: failed,
      once: {
        name: `decision on ${what} ${id}`,
        // If the reply was lost, a colleague may have made the decision.
        describe: () => [what, 'decided'],
        check: async (rowId) =>
          (await waiting()).some((row) => row.id === rowId) ? undefined : 'decided',
      },
      onDone: () => {
        setDecidedIn(load.data);
        load.refresh();
      },
    },
  );
  const isBusy = deciding.busy || (decidedIn !== undefined && decidedIn === load.data);

  function choose({ action, asks }: Choice<Action>): void {
    const why = note.trim();
    if (asks && why === '') bvAlert(...asks);
    else void deciding.run(id, action, why);
  }

  return (
    <View>
      <Field
        label={hint}
        unlabelled
        placeholder={hint}
        multiline={multiline}
        maxLength={LONGEST.text}
        count=""
        value={note}
        onChangeText={(typed) => write({ note: typed })}
      />
      <View style={styles.buttons}>
        {choices.map((choice, index) => (
          <Button
            key={choice.title}
            title={isBusy && index === 1 ? sending : choice.title}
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
