import type { ComponentProps } from 'react';
import { typedAmount } from '../../../utils/typed';
import { Field } from './Field';

interface AmountFieldProps extends Omit<ComponentProps<typeof Field>, 'onChangeText'> {
  /** Gets the amount as a text. Use `amountIn` to read it. */
  onChangeText?: (amount: string) => void;
  /** The number of decimal places. Only whole amounts without it. */
  places?: number;
}

/** A field for an amount of money. It only accepts digits and, with `places`, a decimal point. */
export function AmountField({ places = 0, onChangeText, ...field }: AmountFieldProps) {
  return (
    <Field
      keyboardType={places > 0 ? 'decimal-pad' : 'number-pad'}
      {...field}
      onChangeText={(typed) => onChangeText?.(typedAmount(typed, places))}
    />
  );
}
