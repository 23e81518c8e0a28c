/*
 * Lays out a form field as a pressable box with the label above its content, an optional element
 * at the right and the error below. The colours come from the current palette through stylesFor.
 * Props that aren't picked out here go straight to the Pressable, so the caller decides on the
 * role, the spoken name and the action.
 */
import type { ReactNode } from 'react';
import {
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import { radius, space, type } from '../../../theme/tokens';
import { painted, usePalette } from '../palette';

/** What the fields of a form have in common. */
export interface FieldLook {
  label: string;
  required?: boolean;
  /** What is wrong with the value, in words. */
  error?: string;
  style?: StyleProp<ViewStyle>;
}

/**
 * A Pressable also accepts functions for style and children. Both are replaced here: style goes to
 * the outer view, and children is plain content.
 */
interface FieldBoxProps extends FieldLook, Omit<PressableProps, 'style' | 'children'> {
  right?: ReactNode;
  below?: ReactNode;
  children: ReactNode;
}

/** A field's box with its label inside and what is wrong under it. */
export function FieldBox(props: FieldBoxProps) {
  // The label is hidden from screen readers, so the caller has to name the field in aria-label.
  // The live region is there even without an error, so that a message appearing later is a change
  // inside it and can be announced.
  const { label, required, error, style, right, below, children, ...press } = props;
  const styles = stylesFor(usePalette());
  return (
    <View style={[styles.field, style]}>
      <Pressable {...press} style={[styles.box, error ? styles.wrong : undefined]}>
        <View style={styles.words}>
          <Text aria-hidden style={styles.label}>
            {required ? `${label} *` : label}
          </Text>
          {children}
        </View>
        {right}
      </Pressable>
      {below}
      <View aria-live="polite">
        {error && <Text style={[type.tiny, styles.error]}>{error}</Text>}
      </View>
    </View>
  );
}

const stylesFor = painted((p) => ({
  field: { marginBottom: space.sm },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 58,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: p.border,
    borderRadius: radius.md,
    backgroundColor: p.card,
  },
  wrong: { borderColor: p.bad },
  words: { flex: 1 },
  label: { marginBottom: 2, fontSize: 12, color: p.muted },
  error: { marginTop: 2, color: p.bad },
}));
