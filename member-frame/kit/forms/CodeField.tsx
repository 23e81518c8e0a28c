import type { ComponentProps } from 'react';
import { typedCode } from '../../../utils/typed';
import { Field } from './Field';

interface CodeFieldProps extends Omit<ComponentProps<typeof Field>, 'onChangeText' | 'maxLength'> {
  /** Gets the digits alone, also when the whole message was pasted. */
  onChangeText?: (code: string) => void;
}

/** A one-time code: the phone offers it from the message. */
export function CodeField({ onChangeText, ...field }: CodeFieldProps) {
  return (
    <Field
      placeholder="6-digit code"
      keyboardType="number-pad"
      autoComplete="one-time-code"
      selectTextOnFocus
      {...field}
      onChangeText={(typed) => onChangeText?.(typedCode(typed, 6))}
    />
  );
}
