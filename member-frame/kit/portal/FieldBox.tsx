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
import { c, radius, space, type } from '../../../theme/tokens';

/** What the fields of a form have in common. */
export interface FieldLook {
  label: string;
  required?: boolean;
  /** What is wrong with the value, in words. */
  error?: string;
  style?: StyleProp<ViewStyle>;
}

interface FieldBoxProps extends FieldLook, Omit<PressableProps, 'style' | 'children'> {
  right?: ReactNode;
  below?: ReactNode;
  children: ReactNode;
}

/** A field's box with its label inside and what is wrong under it. */
export function FieldBox(props: FieldBoxProps) {
  const { label, required, error, style, right, below, children, ...press } = props;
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

const styles = StyleSheet.create({
  field: { marginBottom: space.sm },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 58,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  wrong: { borderColor: c.red },
  words: { flex: 1 },
  label: { marginBottom: 2, fontSize: 12, color: c.muted },
  error: { marginTop: 2, color: c.red },
});
