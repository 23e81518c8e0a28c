/*
 * Lays out an icon, a title with its value, and an optional Edit button in one row. The row
 * changes nothing itself: `onEdit` hands control back to the parent, which passes the new `value`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, type } from '@/theme/tokens';

interface EditRowProps {
  icon: IconName;
  title: string;
  value: string;
  /**
   * Without it, the row is read-only and has no button.
   */
  onEdit?: () => void;
  /**
   * Drops the dividing line, so that the bottom row of a group doesn't end in one.
   */
  last?: boolean;
}

/** One part of a listing before it is published, with a button to change it. */
export function EditRow({ icon, title, value, onEdit, last }: EditRowProps) {
  return (
    <View style={[styles.row, last && styles.last]}>
      <Icon name={icon} size={20} color={c.textSoft} />
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text numberOfLines={2} style={type.small}>
          {value}
        </Text>
      </View>
      {onEdit && (
        <Touch
          role="button"
          aria-label={`Edit ${title}`}
          hitSlop={10}
          onPress={onEdit}
          style={({ pressed }) => [styles.edit, pressed && styles.pressed]}
        >
          <Icon name="pencil" size={14} color={c.green} />
          <Text style={styles.word}>Edit</Text>
        </Touch>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  last: { borderBottomWidth: 0 },
  words: { flex: 1, gap: 2 },
  title: { ...type.body, fontWeight: '700' },
  edit: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingVertical: 10 },
  pressed: { opacity: 0.6 },
  word: { fontSize: 14, fontWeight: '700', color: c.green },
});
