import { AmountField } from '@/member-frame/kit/forms/AmountField';
import { type FieldProps, Field as KitField } from '@/member-frame/kit/forms/Field';
import type { Question } from '@/screens/merchant/apply/steps/step';
import { text } from '@/utils/json';

interface Props
  extends Question,
    Omit<FieldProps, 'value' | 'onChange' | 'onChangeText' | 'error' | 'ref'> {
  /** Shown until the member types something. It isn't sent. */
  usualValue?: number;
  /** Accepts only a number, with up to this many decimal places. */
  places?: number;
}

export function Field({ value, usualValue, places, onChange, ...field }: Props) {
  const fieldProps = { ...field, value: text(value ?? usualValue), onChangeText: onChange };
  return places === undefined ? (
    <KitField {...fieldProps} />
  ) : (
    <AmountField {...fieldProps} maxDecimals={places} />
  );
}
