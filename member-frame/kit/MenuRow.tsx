import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '../../platform/Icon';
import { c, space, type } from '../../theme/tokens';

interface MenuRowProps {
  icon: IconName;
  label: string;
  /** Explains it under the label. */
  line?: string;
  /** What is set now, read out with the label. */
  value?: string;
  /** Colours the row as a warning. */
  grave?: boolean;
  /** Without it the row is no button. */
  onPress?: () => void;
  /** Said in place of the label. */
  accessibilityLabel?: string;
  /** Stands at the end in place of an arrow. */
  children?: ReactNode;
}

/** One line of a card with settings or ways on. */
export function MenuRow(props: MenuRowProps) {
  const { icon, label, line, value, grave, onPress, children } = props;
  const { accessibilityLabel = label } = props;
  const ink = grave ? c.red : c.text;
  const inner = (
    <>
      <Icon name={icon} size={21} color={grave ? c.red : c.textSoft} />
      <View style={styles.words}>
        <Text style={[styles.label, { color: ink }]}>{label}</Text>
        {line ? <Text style={type.small}>{line}</Text> : null}
      </View>
      {value ? <Text style={styles.value}>{value}</Text> : null}
      {children ?? <Icon name="chevron-forward" size={17} color={grave ? c.red : c.muted} />}
    </>
  );
  if (!onPress) return <View style={styles.row}>{inner}</View>;
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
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
