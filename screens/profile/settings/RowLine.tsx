import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '../../../platform/Icon';
import { c, space, type } from '../../../theme/tokens';

interface RowLineProps {
  icon: IconName;
  label: string;
  line: string;
  /** What is set now, read out with the label. */
  value?: string;
  /** Colours the row as a warning. */
  grave?: boolean;
  /** Without it the row is no button. */
  onPress?: () => void;
  /** Stands at the end in place of an arrow. */
  children?: ReactNode;
}

/** One line of a card with settings. */
export function RowLine(props: RowLineProps) {
  const { icon, label, line, value, grave, onPress, children } = props;
  const ink = grave ? c.red : c.text;
  const inner = (
    <>
      <Icon name={icon} size={21} color={grave ? c.red : c.textSoft} />
      <View style={styles.words}>
        <Text style={[styles.label, { color: ink }]}>{label}</Text>
        <Text style={type.small}>{line}</Text>
      </View>
      {value ? <Text style={styles.value}>{value}</Text> : null}
      {children ?? <Icon name="chevron-forward" size={17} color={grave ? c.red : c.muted} />}
    </>
  );
  if (!onPress) return <View style={styles.row}>{inner}</View>;
  return (
    <Pressable
      role="button"
      aria-label={label}
      accessibilityValue={{ text: value }}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      {inner}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 60,
    paddingVertical: space.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: c.border,
  },
  pressed: { opacity: 0.6 },
  words: { flex: 1 },
  label: { fontSize: 15, fontWeight: '600' },
  value: { maxWidth: '34%', fontSize: 13, textAlign: 'right', color: c.textSoft },
});
