import type { ComponentProps } from 'react';
import { toAmountText } from '@/utils/typed';
import { Field } from './Field';

interface AmountFieldProps extends Omit<ComponentProps<typeof Field>, 'onChangeText'> {
  /** Gets the amount as a text. Use `amountIn` to read it. */
  onChangeText?: (amount: string) => void;
  /** The number of decimal places. Only whole amounts without it. */
  maxDecimals?: number;
}

/**
 * A field for an amount of money. It only accepts digits and, with `maxDecimals`, a decimal point.
 */
export function AmountField({ maxDecimals = 0, onChangeText, ...field }: AmountFieldProps) {
  return (
    <Field
      keyboardType={maxDecimals > 0 ? 'decimal-pad' : 'number-pad'}
      {...field}
      onChangeText={(text) => onChangeText?.(toAmountText(text, maxDecimals))}
    />
  );
}
