import { type ReactNode, useImperativeHandle, useRef } from 'react';
import { StyleSheet, Text, type TextInput } from 'react-native';
import { space, type } from '../../../theme/tokens';
import { Input, type InputProps } from '../Input';
import { FieldBox, type FieldLook } from './FieldBox';

interface FieldProps extends FieldLook, Omit<InputProps, 'style' | 'secureTextEntry'> {
  value: string;
  /** Stands at the right in the box: a unit, a button. */
  right?: ReactNode;
  /** Hides what is typed. */
  secure?: boolean;
}

/** Takes what any text input takes, such as `autoComplete` and `onSubmitEditing`. */
export function Field(props: FieldProps) {
  const { ref, label, required, style, right, secure, error, ...input } = props;
  const { value, multiline, maxLength } = input;
  const field = useRef<TextInput>(null);
  useImperativeHandle(ref, () => field.current as TextInput);
  const count = multiline && maxLength !== undefined && (
    <Text style={[type.tiny, styles.count]}>{`${value.length}/${maxLength}`}</Text>
  );
  return (
    <FieldBox
      label={label}
      required={required}
      error={error}
      style={style}
      right={right}
      below={count}
      // A press on the label or the rim writes in the field too.
      onPress={() => field.current?.focus()}
      accessible={false}
      tabIndex={-1}
    >
      <Input
        {...input}
        ref={field}
        error={error}
        secureTextEntry={secure}
        aria-label={label}
        aria-required={required}
        style={multiline && styles.tall}
      />
    </FieldBox>
  );
}

const styles = StyleSheet.create({
  tall: { minHeight: 56, marginBottom: space.xs, textAlignVertical: 'top' },
  count: { marginTop: 2, textAlign: 'right' },
});
