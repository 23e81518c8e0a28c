import { StyleSheet, Text, View } from 'react-native';
import { MaybeButton } from '@/member-frame/kit';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius } from '@/theme/tokens';

interface ContactButtonProps {
  icon: IconName;
  title: string;
  note: string;
  onPress?: () => void;
}

/** One of the buttons for contacting or visiting the shop, next to each other. */
export function ContactButton({ icon, title, note, onPress }: ContactButtonProps) {
  return (
    <View style={styles.place}>
      <MaybeButton
        label={`${title}, ${note}`}
        onPress={onPress}
        pressedOpacity={0.7}
        style={styles.tile}
      >
        <Icon name={icon} size={20} color={c.green} />
        <Text numberOfLines={1} maxFontSizeMultiplier={1.1} style={styles.title}>
          {title}
        </Text>
        {/* The opening hours of a week need more lines than the other notes. */}
        <Text numberOfLines={5} style={styles.note}>
          {note}
        </Text>
      </MaybeButton>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { flex: 1, minWidth: 0 },
  tile: {
    flexGrow: 1,
    alignItems: 'center',
    gap: 3,
    paddingVertical: 8,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.sm,
  },
  title: { fontSize: 14, fontWeight: '700', color: c.text },
  note: { fontSize: 12, lineHeight: 15, textAlign: 'center', color: c.muted },
});
