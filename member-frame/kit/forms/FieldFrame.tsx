import type { ComponentProps, ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Icon, type IconName } from '../../../platform/Icon';
import { Live } from '../../../platform/Live';
import { radius, space, type } from '../../../theme/tokens';
import { painted, usePalette } from '../palette';

/** What the fields of a form have in common. */
export interface FieldLook {
  label: string;
  /** The label stands in the box, as on the pages of merchants and staff. */
  boxed?: boolean;
  /** The label is for screen readers alone. */
  unlabelled?: boolean;
  required?: boolean;
  icon?: IconName;
  /** Stands before the value. */
  prefix?: string;
  /** Stands at the right in the box: a unit, a control. */
  right?: ReactNode;
  /** What is wrong with the value, in words. */
  error?: string;
  /** Marks it red where the words stand elsewhere. */
  isWrong?: boolean;
  style?: StyleProp<ViewStyle>;
}

interface FieldFrameProps {
  look: FieldLook;
  press: ComponentProps<typeof Pressable>;
  focused?: boolean;
  /** Its value can't be changed. */
  fixed?: boolean;
  below?: ReactNode;
  children: ReactNode;
}

/** A field's label, its box, and what is wrong under it. */
export function FieldFrame({ look, press, focused, fixed, below, children }: FieldFrameProps) {
  const { label, boxed, unlabelled, required, icon, prefix, right, error, isWrong, style } = look;
  const palette = usePalette();
  const styles = (boxed ? boxedStyles : plainStyles)(palette);
  const name = !unlabelled && (
    <Text aria-hidden style={styles.label}>
      {required ? `${label} *` : label}
    </Text>
  );
  return (
    <View style={[styles.field, style]}>
      {!boxed && name}
      <Pressable
        {...press}
        style={[
          styles.box,
          focused && styles.focused,
          Boolean(error || isWrong) && styles.wrong,
          fixed && styles.fixed,
        ]}
      >
        {icon && <Icon name={icon} size={19} color={focused ? palette.sign : palette.muted} />}
        {prefix ? <Text style={styles.prefix}>{prefix}</Text> : null}
        <View style={styles.value}>
          {boxed && name}
          {children}
        </View>
        {right}
      </Pressable>
      {below}
      <Live>{error && <Text style={styles.error}>{error}</Text>}</Live>
    </View>
  );
}

const box = { flexDirection: 'row', alignItems: 'center', borderRadius: radius.md } as const;

const plainStyles = painted((p) => ({
  field: { marginTop: 14 },
  label: { marginBottom: 6, fontSize: 14, fontWeight: '700', color: p.soft },
  box: {
    ...box,
    gap: 10,
    minHeight: 52,
    paddingHorizontal: space.md,
    borderWidth: 1.5,
    borderColor: p.edge,
    backgroundColor: p.card,
  },
  focused: { borderColor: p.rim },
  wrong: { borderColor: p.bad },
  fixed: { backgroundColor: p.sunken },
  prefix: { fontSize: 16, fontWeight: '600', color: p.soft },
  value: { flex: 1, paddingVertical: 12 },
  error: { marginTop: 6, fontSize: 13, lineHeight: 18, color: p.bad },
}));

const boxedStyles = painted((p) => ({
  field: { marginBottom: space.sm },
  label: { marginBottom: 2, fontSize: 12, color: p.muted },
  box: {
    ...box,
    // Beside one with a longer label it grows as tall.
    flexGrow: 1,
    gap: space.sm,
    minHeight: 58,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: p.border,
    backgroundColor: p.card,
  },
  focused: { borderColor: p.rim },
  wrong: { borderColor: p.bad },
  fixed: {},
  prefix: { fontSize: 16, color: p.soft },
  value: { flex: 1 },
  error: { ...type.tiny, marginTop: 2, color: p.bad },
}));
