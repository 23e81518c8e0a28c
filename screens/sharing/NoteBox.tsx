/*
 * Renders an optional message field with a row of phrase chips below it. It keeps no state: the
 * text comes in as `note`, and each edit leaves through `onChange`, so the parent must pass the
 * new text back for it to appear.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Chip, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { type } from '@/theme/tokens';
import { truncate, withPhrase } from '@/utils/typed';

/**
 * Used both as the field's `maxLength` and in `change`, since text added by a chip doesn't pass
 * through the field's own limit.
 */
const MAX_NOTE_LENGTH = 200;

interface NoteBoxProps {
  note: string;
  onChange: (note: string) => void;
  placeholder: string;
  /** The field's label for screen readers. */
  label: string;
  /** Suggested messages. */
  phrases: readonly string[];
  /** Returns a phrase's label for screen readers. */
  nameOf?: (phrase: string) => string;
}

/** The message field for a gift or a shared card. */
export function NoteBox(props: NoteBoxProps) {
  const { note, placeholder, label, phrases, nameOf } = props;
  // Typing and chips share this path, so the parent gets only text that has been through
  // `truncate`.
  const change = (newNote: string) => props.onChange(truncate(newNote, MAX_NOTE_LENGTH));
  return (
    <Card>
      <Heading>
        Add a message <Text style={[type.small, styles.optional]}>(optional)</Text>
      </Heading>
      <Field
        label={label}
        unlabelled
        multiline
        maxLength={MAX_NOTE_LENGTH}
        value={note}
        onChangeText={change}
        placeholder={placeholder}
        style={styles.field}
      />
      <View style={styles.phrases}>
        {phrases.map((phrase) => (
          <Chip
            key={phrase}
            label={phrase}
            accessibilityLabel={nameOf?.(phrase)}
            onPress={() => change(withPhrase(note, phrase, phrases))}
          />
        ))}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  optional: { fontWeight: '400' },
  field: { marginTop: 8 },
  phrases: { flexDirection: 'row', flexWrap: 'wrap', marginTop: 8, marginBottom: -8 },
});
