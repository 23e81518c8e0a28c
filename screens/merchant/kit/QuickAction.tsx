/*
 * Draws a framed row that leads somewhere when pressed, with an icon, two texts and an arrow.
 * Title and sub are joined into one label, so "Orders" and "3 new" are announced as "Orders. 3
 * new".
 */
import { StyleSheet, Text, View } from 'react-native';
import { MaybeButton } from '@/member-frame/kit/MaybeButton';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius, type } from '@/theme/tokens';
import { IconDisc } from './IconDisc';

interface QuickActionProps {
  icon: IconName;
  title: string;
  sub: string;
  onPress: () => void;
}

/**
 * The words take the width left between the disc and the arrow, which keeps the arrow at the right
 * edge however long the texts are.
 */
export function QuickAction({ icon, title, sub, onPress }: QuickActionProps) {
  return (
    <MaybeButton
      label={`${title}. ${sub}`}
      onPress={onPress}
      pressedOpacity={0.75}
      style={styles.row}
    >
      <IconDisc icon={icon} />
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={type.small}>{sub}</Text>
      </View>
      <Icon name="chevron-forward" size={18} color={c.muted} />
    </MaybeButton>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 72,
    marginBottom: 10,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  words: { flex: 1, gap: 2 },
  title: { ...type.body, fontWeight: '700' },
});
