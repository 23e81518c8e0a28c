import { useState } from 'react';
import { Eye } from './Eye';
import { Field, type FieldProps } from './Field';

/** For one of several passwords on a page; each can be shown by itself. */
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
