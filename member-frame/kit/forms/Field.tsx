import { type ReactNode, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, Text, type TextInput } from 'react-native';
import { Input, type InputProps } from '@/member-frame/kit/Input';
import { space, type } from '@/theme/tokens';
import { FieldFrame, type FieldLook } from './FieldFrame';

export interface FieldProps extends FieldLook, Omit<InputProps, 'style' | 'secureTextEntry'> {
  /** Hides what is typed. */
  secure?: boolean;
  /** For a short value that the whole screen is about, such as a code: large and centred. */
  large?: boolean;
  /** Shown under the field instead of the usual character count of a long text. */
  count?: ReactNode;
}

/** Accepts all props of a text input, such as `autoComplete` and `onSubmitEditing`. */
export function Field(props: FieldProps) {
  const {
    label,
    boxed,
    unlabelled,
    required,
    icon,
    prefix,
    right,
    error,
    isWrong,
    style,
    ...inputProps
  } = props;
  const { ref, secure, large, count, onFocus, onBlur, ...input } = inputProps;
  const { value = '', multiline, maxLength } = input;
  const countText =
    count ?? (multiline && maxLength !== undefined ? `${value.length}/${maxLength}` : undefined);
  const [isFocused, setFocused] = useState(false);
  const field = useRef<TextInput>(null);
  useImperativeHandle(ref, () => field.current as TextInput);
  return (
    <FieldFrame
      look={{ label, boxed, unlabelled, required, icon, prefix, right, error, isWrong, style }}
      focused={isFocused}
      fixed={input.editable === false}
      // A press on the frame focuses the field too.
      press={{ onPress: () => field.current?.focus(), accessible: false, tabIndex: -1 }}
      below={countText && <Text style={[type.tiny, styles.count]}>{countText}</Text>}
    >
      <Input
        aria-label={label}
        aria-required={required}
        {...input}
        ref={field}
        error={error}
        secureTextEntry={secure}
        onFocus={(event) => {
          setFocused(true);
          onFocus?.(event);
        }}
        onBlur={(event) => {
          setFocused(false);
          onBlur?.(event);
        }}
        style={[multiline && styles.tall, large && styles.large]}
      />
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  tall: { minHeight: 56, marginBottom: space.xs, textAlignVertical: 'top' },
  count: { marginTop: 2, textAlign: 'right' },
  large: { fontSize: 26, fontWeight: '700', letterSpacing: 10, textAlign: 'center' },
});
