import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { MaybeButton } from '@/member-frame/kit';
import { c } from '@/theme/tokens';

interface DashboardRowProps {
  /** What a screen reader says for the whole row. */
  label: string;
  onPress?: () => void;
  /** Leaves out the border below. */
  last?: boolean;
  children: ReactNode;
}

/** A row in a card of the dashboard. */
export const DashboardRow = ({ label, onPress, last, children }: DashboardRowProps) => (
  <MaybeButton
    label={label}
    onPress={onPress}
    pressedOpacity={0.75}
    style={[styles.line, last && styles.last]}
  >
    {children}
  </MaybeButton>
);

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    minHeight: 48,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  last: { borderBottomWidth: 0 },
});
