import { StyleSheet, View } from 'react-native';
import { Button } from '../../../member-frame/kit';
import { Field } from '../../../member-frame/kit/forms/Field';
import { space } from '../../../theme/tokens';
import { LONGEST } from '../../../utils/longest';
import type { Decisions } from './useDecisions';

interface Choice<Action> {
  title: string;
  variant: 'danger' | 'secondary' | 'primary';
  action: Action;
}

interface DecisionFormProps<Action> {
  id: number;
  decisions: Decisions<Action>;
  hint: string;
  multiline?: boolean;
  /** The last one is the usual one. */
  choices: readonly [Choice<Action>, Choice<Action>];
  /** Its title while a decision is sent. */
  sending: string;
  onChoose: (action: Action) => void;
}

/** The note and the buttons under an entry of a queue. */
export function DecisionForm<Action>(props: DecisionFormProps<Action>) {
  const { id, decisions, hint, multiline, choices, sending, onChoose } = props;
  const isBusy = decisions.isBusy(id);
  return (
    <View>
      <Field
        label={hint}
        unlabelled
        placeholder={hint}
        multiline={multiline}
        maxLength={LONGEST.text}
        count=""
        value={decisions.noteOf(id)}
        onChangeText={(note) => decisions.write(id, note)}
      />
      <View style={styles.buttons}>
        {choices.map(({ title, variant, action }, at) => (
          <Button
            key={title}
            title={isBusy && at === 1 ? sending : title}
            variant={variant}
            disabled={isBusy}
            onPress={() => onChoose(action)}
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
