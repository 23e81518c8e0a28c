import { Pressable, StyleSheet, Text } from 'react-native';
import { Icon, type IconName } from '../../platform/Icon';
import { c, radius } from '../../theme/tokens';
import { Disc } from './Disc';

interface QuickTileProps {
  icon: IconName;
  label: string;
  note: string;
  onPress: () => void;
}

/** A way on that stands beside two others. */
export function QuickTile({ icon, label, note, onPress }: QuickTileProps) {
  return (
    <Pressable
      role="button"
      aria-label={`${label}. ${note}.`}
      onPress={onPress}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
    >
      <Disc size={40} style={styles.disc}>
        <Icon name={icon} size={20} color={c.green} />
      </Disc>
      <Text numberOfLines={2} style={styles.label}>
        {label}
      </Text>
      <Text numberOfLines={1} style={styles.note}>
        {note}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tile: {
    flex: 1,
    alignItems: 'center',
    gap: 3,
    paddingHorizontal: 4,
    paddingVertical: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  pressed: { opacity: 0.75 },
  disc: { marginBottom: 4 },
  label: { fontSize: 13, fontWeight: '700', textAlign: 'center', color: c.text },
  note: { fontSize: 12, textAlign: 'center', color: c.muted },
});
