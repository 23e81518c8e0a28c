/*
 * Draws a labelled text box for a form, with room for a unit or button, a character count and an
 * error. The caller owns the text: what is typed leaves through `onChangeText` and shows once it
 * comes back as `value`. The label and the look of the box are exported, so that other form
 * controls can match it.
 */
import { type ReactNode, useRef } from 'react';
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  TextInput,
  type TextInputProps,
  View,
  type ViewStyle,
} from 'react-native';
import { c, radius, space, type } from '../../theme/tokens';

/**
 * These reach the `TextInput` through the spread in `Field`, so a prop added here needs no further
 * code there.
 */
type InputProps = Pick<
  TextInputProps,
  'onChangeText' | 'placeholder' | 'keyboardType' | 'multiline' | 'maxLength' | 'editable'
>;

interface FieldProps extends InputProps {
  label: string;
  value: string;
  /**
   * Only adds a star to the label; nothing here looks at whether the value is empty.
   */
  required?: boolean;
  style?: StyleProp<ViewStyle>;
  /** Stands at the right in the box: a unit, a button. */
  right?: ReactNode;
  /** Hides what is typed. */
  secure?: boolean;
  /** What is wrong with the value, in words. */
  error?: string;
}

export function Field(props: FieldProps) {
  const { label, value, required, style, right, secure, error, editable = true, ...input } = props;
  // Read without taking them out of `input`, because the `TextInput` needs them too. The count
  // shows only with both: "hello" with a `maxLength` of 200 gives "5/200".
  const { multiline, maxLength } = input;
  const field = useRef<TextInput>(null);
  return (
    <View style={[styles.field, style]}>
      {/* A press on the label or the rim writes in the field too. */}
      <Pressable
        accessible={false}
        focusable={false}
        tabIndex={-1}
        onPress={() => field.current?.focus()}
        style={[styles.box, error ? styles.wrong : undefined]}
      >
        <View style={styles.words}>
          <FieldLabel label={label} required={required} />
          <TextInput
            ref={field}
            {...input}
            value={value}
            editable={editable}
            secureTextEntry={secure}
            aria-label={label}
            accessibilityHint={error}
            placeholderTextColor={c.muted}
            style={[styles.input, multiline && styles.tall, !editable && styles.fixed]}
          />
        </View>
        {right}
      </Pressable>
      {multiline && maxLength !== undefined && (
        <Text style={[type.tiny, styles.count]}>{`${value.length}/${maxLength}`}</Text>
      )}
      {error && (
        <Text aria-live="polite" style={[type.tiny, styles.error]}>
          {error}
        </Text>
      )}
    </View>
  );
}

/**
 * Hidden from screen readers, as the control beside it carries the label itself and it would be
 * heard twice. Whoever uses this has to name that control.
 */
export function FieldLabel({ label, required }: { label: string; required?: boolean }) {
  return (
    <Text aria-hidden style={styles.label}>
      {required ? `${label} *` : label}
    </Text>
  );
}

/**
 * `as const` keeps "row" and "center" as exact types; as plain strings they wouldn't fit a view
 * style.
 */
export const boxStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: space.sm,
  minHeight: 58,
  paddingHorizontal: space.md,
  paddingVertical: space.sm,
  borderWidth: StyleSheet.hairlineWidth,
  borderColor: c.border,
  borderRadius: radius.md,
  backgroundColor: c.white,
} as const;

/**
 * Later styles win in an array, so `wrong` has to follow `box`, and `fixed` has to follow `input`.
 */
const styles = StyleSheet.create({
  field: { marginBottom: space.sm },
  box: boxStyle,
  wrong: { borderColor: c.red },
  words: { flex: 1 },
  label: { fontSize: 12, color: c.muted },
  // The caret shows where one writes; the browser's frame inside the box would only add a second.
  input: {
    padding: 0,
    paddingTop: 2,
    fontSize: 16,
    color: c.text,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  tall: { minHeight: 56, textAlignVertical: 'top' },
  fixed: { color: c.muted },
  count: { marginTop: 2, textAlign: 'right' },
  error: { marginTop: 2, color: c.red },
});
