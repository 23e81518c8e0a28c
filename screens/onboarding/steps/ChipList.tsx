/*
 * Shows a wrapping row of chips that can be pressed and marked as selected. The caller owns the
 * selection: a press only reports the key, and the look changes when new `items` arrive.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { pressedState } from '@/member-frame/kit/pressed';
import { Icon } from '@/platform/Icon';
import { colors } from '@/theme/colors';

interface ChipItem {
  /**
   * Must be unique within the list, since it identifies the chip to React as well as to `onPress`.
   */
  key: string | number;
  title: string;
  selected?: boolean;
}

interface ChipListProps {
  items: readonly ChipItem[];
  onPress: (key: ChipItem['key']) => void;
  /** The icon on a selected chip. */
  icon?: 'checkmark' | 'close';
}

/**
 * With the "close" icon, the spoken label becomes "Remove" plus the title, because the icon itself
 * says nothing to a screen reader. The icon is drawn on selected chips only.
 */
export function ChipList({ items, onPress, icon }: ChipListProps) {
  return (
    <View style={styles.list}>
      {items.map(({ key, title, selected = false }) => (
        <Pressable
          key={key}
          role="button"
          aria-label={icon === 'close' ? `Remove ${title}` : title}
          {...pressedState(selected)}
          style={[styles.chip, selected && styles.chosen]}
          onPress={() => onPress(key)}
        >
          <Text style={[styles.text, selected && styles.textChosen]}>{title}</Text>
          {selected && icon && <Icon name={icon} size={15} color={colors.greenVal} />}
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 10 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    minHeight: 44,
    paddingHorizontal: 14,
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: 22,
    backgroundColor: colors.bg1,
  },
  chosen: { borderColor: colors.green, backgroundColor: colors.greenBg },
  text: { flexShrink: 1, fontSize: 14, fontWeight: '600', color: colors.text2 },
  textChosen: { color: colors.greenVal },
});
