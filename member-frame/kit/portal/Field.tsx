import { Field as AnyField, type FieldProps } from '@/member-frame/kit/forms/Field';
import { Select as AnySelect, type SelectProps } from '@/member-frame/kit/forms/Select';

/** The fields on pages for merchants and staff. Their labels are inside the box. */

export const Field = (props: FieldProps) => <AnyField boxed {...props} />;

export const Select = <Value extends string | number>(props: SelectProps<Value>) => (
  <AnySelect boxed {...props} />
);
