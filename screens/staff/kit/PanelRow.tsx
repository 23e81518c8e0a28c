import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { MaybeButton } from '@/member-frame/kit';
import { Icon, type IconName } from '@/platform/Icon';
import { c, space } from '@/theme/tokens';

interface PanelRowProps {
  /** What a screen reader says for the whole row. */
  label: string;
  icon?: IconName;
  ink?: string;
  onPress?: () => void;
  children: ReactNode;
}

/** A row that can be pressed, with texts that bring their own style. */
export function PanelRow({ label, icon, ink = c.muted, onPress, children }: PanelRowProps) {
  return (
    <MaybeButton label={label} onPress={onPress} pressedOpacity={0.7} style={styles.row}>
      {icon && <Icon name={icon} size={20} color={ink} />}
      <View style={styles.words}>{children}</View>
      {onPress && <Icon name="chevron-forward" size={17} color={c.muted} />}
    </MaybeButton>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    paddingVertical: space.sm,
  },
  words: { flex: 1, gap: 2 },
});
