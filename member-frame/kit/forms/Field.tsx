import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '../../../platform/Icon';
import { c, radius } from '../../../theme/tokens';
import { Input, type InputProps } from '../Input';

interface FieldProps extends Omit<InputProps, 'style'> {
  label: string;
  icon?: IconName;
  /** The label is for screen readers alone. */
  unlabelled?: boolean;
  /** Stands before what is typed. */
  prefix?: string;
  /** Stands at the right in the row: a control. */
  right?: ReactNode;
}

export function Field({ label, unlabelled, icon, prefix, right, ...input }: FieldProps) {
  const [focused, setFocused] = useState(false);
  const { error } = input;
  const fixed = input.editable === false;
  return (
    <View style={styles.field}>
      {!unlabelled && <Text style={styles.label}>{label}</Text>}
      <View
        style={[
          styles.row,
          focused && styles.focused,
          Boolean(error) && styles.wrong,
          fixed && styles.fixed,
        ]}
      >
        {icon && <Icon name={icon} size={19} color={focused ? c.green : c.muted} />}
        {prefix ? <Text style={styles.prefix}>{prefix}</Text> : null}
        <Input
          aria-label={label}
          {...input}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          style={[styles.input, !icon && !prefix && styles.first]}
        />
        {right}
      </View>
      <View aria-live="polite">{error && <Text style={styles.error}>{error}</Text>}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  field: { marginTop: 14 },
  label: { marginBottom: 6, fontSize: 14, fontWeight: '700', color: c.textSoft },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    paddingLeft: 14,
    borderWidth: 1.5,
    borderColor: '#DDE2E9',
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  focused: { borderColor: c.green },
  wrong: { borderColor: c.red },
  fixed: { backgroundColor: c.surface2 },
  prefix: { marginLeft: 10, fontSize: 16, fontWeight: '600', color: c.textSoft },
  input: {
    flex: 1,
    alignSelf: 'stretch',
    paddingHorizontal: 10,
    paddingVertical: 12,
  },
  first: { paddingLeft: 0 },
  error: { marginTop: 6, fontSize: 13, lineHeight: 18, color: c.red },
});
