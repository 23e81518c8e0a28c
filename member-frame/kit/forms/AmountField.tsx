import type { ComponentProps } from 'react';
import { typedAmount } from '../../../utils/typed';
import { Field } from './Field';

interface AmountFieldProps extends Omit<ComponentProps<typeof Field>, 'onChangeText'> {
  /** As in the field; `amountIn` reads it. */
  onChangeText?: (amount: string) => void;
  /** After the point; whole amounts alone without it. */
  places?: number;
}

/** Money as it is typed: nothing gets in that is no amount. */
export function AmountField({ places = 0, onChangeText, ...field }: AmountFieldProps) {
  return (
    <Field
      keyboardType={places > 0 ? 'decimal-pad' : 'number-pad'}
      {...field}
      onChangeText={(typed) => onChangeText?.(typedAmount(typed, places))}
    />
  );
}
