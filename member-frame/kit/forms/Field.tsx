import { type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';
import { Icon, type IconName } from '../../../platform/Icon';
import { radius } from '../../../theme/tokens';
import { Input, type InputProps } from '../Input';
import { painted, usePalette } from '../palette';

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
  const palette = usePalette();
  const styles = stylesFor(palette);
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
        {icon && <Icon name={icon} size={19} color={focused ? palette.sign : palette.muted} />}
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

const stylesFor = painted((p) => ({
  field: { marginTop: 14 },
  label: { marginBottom: 6, fontSize: 14, fontWeight: '700', color: p.soft },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    paddingLeft: 14,
    borderWidth: 1.5,
    borderColor: p.edge,
    borderRadius: radius.md,
    backgroundColor: p.card,
  },
  focused: { borderColor: p.rim },
  wrong: { borderColor: p.bad },
  fixed: { backgroundColor: p.sunken },
  prefix: { marginLeft: 10, fontSize: 16, fontWeight: '600', color: p.soft },
  input: {
    flex: 1,
    alignSelf: 'stretch',
    paddingHorizontal: 10,
    paddingVertical: 12,
  },
  first: { paddingLeft: 0 },
  error: { marginTop: 6, fontSize: 13, lineHeight: 18, color: p.bad },
}));
