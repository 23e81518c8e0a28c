import type { ComponentProps } from 'react';
import { codeIn } from '@/utils/typed';
import { Field } from './Field';

interface CodeFieldProps extends Omit<ComponentProps<typeof Field>, 'onChangeText' | 'maxLength'> {
  /** Gets only the digits, even if the member pastes the whole message. */
  onChangeText?: (code: string) => void;
}

/** A field for a one-time code. The phone offers the code from the text message. */
export function CodeField({ onChangeText, ...field }: CodeFieldProps) {
  return (
    <Field
      placeholder="6-digit code"
      keyboardType="number-pad"
      autoComplete="one-time-code"
      selectTextOnFocus
      {...field}
      onChangeText={(text) => onChangeText?.(codeIn(text, 6))}
    />
  );
}
