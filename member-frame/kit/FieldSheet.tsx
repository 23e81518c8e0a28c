/*
 * Edits one field at a time in a bottom sheet, either by picking from options or by typing. The
 * page opens and closes it by setting or clearing the field. Typed text lives here as a draft that
 * is filled again when another field or value arrives, and both ways of editing end in one
 * function that saves and then closes.
 */
import { useState } from 'react';
import {
  type KeyboardTypeOptions,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  View,
} from 'react-native';
import { c, space } from '@/theme/tokens';
import { Button } from './Button';
import { Field } from './forms/Field';
import { OptionRow } from './OptionRow';
import { Sheet } from './Sheet';
import { useLastDefined } from './useLastDefined';

export interface SheetField {
  /** The page's name for the field. */
  key: string;
  label: string;
  value?: string;
  hint?: string;
  placeholder?: string;
  keyboardType?: KeyboardTypeOptions;
  maxLength?: number;
  /** If there are options, the member picks one. Otherwise they type the value. */
  options?: readonly { value: string; label: string }[];
}

interface FieldSheetProps {
  /** The sheet is open while this is defined. */
  field: SheetField | undefined;
  onClose: () => void;
  /** Called with the value as entered. The page has to check it. */
  onSave: (key: string, value: string) => void;
}

/** A sheet at the bottom of the window that edits one field. */
export function FieldSheet({ field, onClose, onSave }: FieldSheetProps) {
  const lastField = useLastDefined(field);
  const [text, setText] = useState('');
  const [seed, setSeed] = useState<string>();
  // Identifies what the draft was filled from, such as city=Thika, and is undefined while the
  // sheet is closed. Reopening the same field therefore counts as a change and drops text that
  // wasn't saved.
  const newSeed = field && `${field.key}=${field.value ?? ''}`;
  // Setting state while rendering makes React render again at once, before the old text is shown.
  // The comparison keeps this from looping, and on closing the draft is left alone.
  if (newSeed !== seed) {
    setSeed(newSeed);
    if (field) setText(field.value ?? '');
  }
  // Has to stay below the hooks, which must run in the same order in every render.
  if (!lastField) return null;

  // Missing and empty options are treated alike: the member types the value.
  const { key, label, value = '', options = [] } = lastField;
  // Typed text arrives trimmed, an option as it is and Clear as an empty string. The page
  // therefore gets an empty string both for a cleared field and for one with just spaces.
  const save = (newValue: string) => {
    onSave(key, newValue);
    onClose();
  };
  return (
    <Sheet
      open={Boolean(field)}
      onClose={onClose}
      title={label}
      hint={lastField.hint}
      dim={0.45}
      withCross
    >
      {options.length > 0 ? (
        <ScrollView keyboardShouldPersistTaps="handled" style={styles.list}>
          <View role="radiogroup" aria-label={label}>
            {options.map((option) => (
              <OptionRow
                key={option.value}
                label={option.label}
                selected={option.value === value}
                onPress={() => save(option.value)}
              />
            ))}
          </View>
          {value !== '' && <ClearRow label={label} onPress={() => save('')} />}
        </ScrollView>
      ) : (
        <>
          <Field
            label={label}
            unlabelled
            autoFocus
            value={text}
            onChangeText={setText}
            placeholder={lastField.placeholder}
            keyboardType={lastField.keyboardType}
            maxLength={lastField.maxLength}
            returnKeyType="done"
            onSubmitEditing={() => save(text.trim())}
          />
          <Button
            title="Done"
            accessibilityLabel={`Save ${label}`}
            onPress={() => save(text.trim())}
            style={styles.done}
          />
        </>
      )}
    </Sheet>
  );
}

function ClearRow({ label, onPress }: { label: string; onPress: () => void }) {
  return (
    <Pressable role="button" aria-label={`Clear ${label}`} onPress={onPress} style={styles.clear}>
      <Text style={styles.clearLabel}>Clear</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1, maxHeight: 340 },
  clear: { minHeight: 48, justifyContent: 'center' },
  clearLabel: { fontSize: 15, color: c.muted },
  done: { marginTop: space.md },
});
