import { useState } from 'react';
import { Eye } from './Eye';
import { Field, type FieldProps } from './Field';

interface SecretFieldProps extends FieldProps {
  /** What a screen reader calls the hidden text. By default, the field's label. */
  secretName?: string;
}

/** For a page with several password fields. Each can be shown on its own. */
export function SecretField({ secretName, ...props }: SecretFieldProps) {
  const [isVisible, setVisible] = useState(false);
  return (
    <Field
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete="new-password"
      maxLength={200}
      {...props}
      secure={!isVisible}
      right={
        <Eye
          open={isVisible}
          field={secretName ?? props.label.toLowerCase()}
          onPress={() => setVisible(!isVisible)}
        />
      }
    />
  );
}
