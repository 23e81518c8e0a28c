import { useState } from 'react';
import { Eye } from './Eye';
import { Field, type FieldProps } from './Field';

/** For a page with several password fields. Each can be shown on its own. */
export function SecretField(props: FieldProps) {
  const [shown, setShown] = useState(false);
  return (
    <Field
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete="new-password"
      maxLength={200}
      {...props}
      secure={!shown}
      right={<Eye open={shown} of={props.label} onPress={() => setShown(!shown)} />}
    />
  );
}
