import { useState } from 'react';
import { Eye } from './Eye';
import { Field, type FieldProps } from './Field';

/** For a page with several password fields. Each can be shown on its own. */
export function SecretField(props: FieldProps) {
  const [isVisible, setVisible] = useState(false);
  return (
    <Field
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete="new-password"
      maxLength={200}
      {...props}
      secure={!isVisible}
      right={<Eye open={isVisible} field={props.label} onPress={() => setVisible(!isVisible)} />}
    />
  );
}
