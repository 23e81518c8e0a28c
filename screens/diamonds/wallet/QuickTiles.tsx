import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Disc } from '../../../member-frame/kit/Disc';
import { Icon, type IconName } from '../../../platform/Icon';
import { V1_TRANSFERS_ENABLED } from '../../../theme/flags';
import { c, radius } from '../../../theme/tokens';
import type { Navigate } from '../../../utils/routes';

export function QuickTiles({ go }: { go: Navigate }) {
  return (
    <View style={styles.row}>
      <Quick
        icon="help-circle-outline"
        label="Play quizzes"
        note="Earn diamonds"
        onPress={() => go('community-quizzes')}
      />
      <Quick
        icon="storefront-outline"
        label="Find merchants"
        note="Use diamonds"
        onPress={() => go('community-merchants')}
      />
      {V1_TRANSFERS_ENABLED && (
        <Quick
          icon="paper-plane-outline"
          label="Send diamonds"
          note="To a member"
          onPress={() => go('community-send-diamonds')}
        />
      )}
    </View>
  );
}

interface QuickProps {
  icon: IconName;
  label: string;
  note: string;
  onPress: () => void;
}

function Quick({ icon, label, note, onPress }: QuickProps) {
  return (
    <Pressable
      role="button"
      aria-label={`${label}, ${note}`}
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
  row: { flexDirection: 'row', gap: 8, marginTop: 12, marginBottom: 28 },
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
