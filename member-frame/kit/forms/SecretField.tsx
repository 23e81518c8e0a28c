import { useState } from 'react';
import { Eye } from './Eye';
import { Field, type FieldProps } from './Field';

interface SecretFieldProps extends FieldProps {
  /** What the eye shows, for screen readers. Without this, it is called like the field. */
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
