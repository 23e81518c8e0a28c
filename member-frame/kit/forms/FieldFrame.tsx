import type { ComponentProps, ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { paletteStyles, usePalette } from '@/member-frame/kit/palette';
import { Icon, type IconName } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { radius, space, type } from '@/theme/tokens';

/** The props that all fields of a form share. */
export interface FieldLook {
  label: string;
  /** The label is inside the box, as on the pages for merchants and staff. */
  boxed?: boolean;
  /** Only screen readers get the label. */
  unlabelled?: boolean;
  required?: boolean;
  icon?: IconName;
  /** Shown before the value. */
  prefix?: string;
  /** Shown at the right of the box, such as a unit or a button. */
  right?: ReactNode;
  /** Tells the member what is wrong with the value. */
  error?: string;
  /** Marks the field red if the text about it is elsewhere. */
  isWrong?: boolean;
  style?: StyleProp<ViewStyle>;
}

interface FieldFrameProps {
  look: FieldLook;
  press: ComponentProps<typeof Pressable>;
  focused?: boolean;
  /** The value can't be changed. */
  fixed?: boolean;
  below?: ReactNode;
  children: ReactNode;
}

/** A field's label, its box, and the error under it. */
export function FieldFrame({ look, press, focused, fixed, below, children }: FieldFrameProps) {
  const { label, boxed, unlabelled, required, icon, prefix, right, error, isWrong, style } = look;
  const palette = usePalette();
  // On narrow phones, the text needs the space of the icon.
  const hasRoom = useHasRoom(340);
  const styles = (boxed ? boxedStyles : plainStyles)(palette);
  const labelText = !unlabelled && (
    <Text aria-hidden style={styles.label}>
      {required ? `${label} *` : label}
    </Text>
  );
  return (
    <View style={[styles.field, style]}>
      {!boxed && labelText}
      <Pressable
        {...press}
        style={[
          styles.box,
          focused && styles.focused,
          Boolean(error || isWrong) && styles.wrong,
          fixed && styles.fixed,
        ]}
      >
        {icon && hasRoom && (
          <Icon name={icon} size={19} color={focused ? palette.accent : palette.muted} />
        )}
        {prefix ? <Text style={styles.prefix}>{prefix}</Text> : null}
        <View style={styles.value}>
          {boxed && labelText}
          {children}
        </View>
        {right}
      </Pressable>
      {below}
      <LiveRegion>{error && <Text style={styles.error}>{error}</Text>}</LiveRegion>
    </View>
  );
}

const box = { flexDirection: 'row', alignItems: 'center', borderRadius: radius.md } as const;

const plainStyles = paletteStyles((p) => ({
  field: { marginTop: 14 },
  label: { marginBottom: 6, fontSize: 14, fontWeight: '700', color: p.soft },
  box: {
    ...box,
    gap: 10,
    minHeight: 52,
    paddingHorizontal: space.md,
    borderWidth: 1.5,
    borderColor: p.fieldBorder,
    backgroundColor: p.card,
  },
  focused: { borderColor: p.accentBorder },
  wrong: { borderColor: p.bad },
  fixed: { backgroundColor: p.sunken },
  prefix: { fontSize: 16, fontWeight: '600', color: p.soft },
  value: { flex: 1, paddingVertical: 12 },
  error: { marginTop: 6, fontSize: 13, lineHeight: 18, color: p.bad },
}));

const boxedStyles = paletteStyles((p) => ({
  field: { marginBottom: space.sm },
  label: { marginBottom: 2, fontSize: 12, color: p.muted },
  box: {
    ...box,
    // Grows as tall as a neighbour with a longer label.
    flexGrow: 1,
    gap: space.sm,
    minHeight: 58,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: p.border,
    backgroundColor: p.card,
  },
  focused: { borderColor: p.accentBorder },
  wrong: { borderColor: p.bad },
  fixed: {},
  prefix: { fontSize: 16, color: p.soft },
  value: { flex: 1 },
  error: { ...type.tiny, marginTop: 2, color: p.bad },
}));
