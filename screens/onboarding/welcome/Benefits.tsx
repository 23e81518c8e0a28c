/*
 * Shows a row of four short benefits, each an icon above a label, built from a fixed list.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Gem } from '@/member-frame/kit/Gem';
import { Icon, type IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';

/**
 * 'gem' is not an icon name but selects the `Gem` component. Each label has one line break, which
 * keeps the columns equally high, and it also serves as the React key, so labels must differ.
 */
const BENEFITS: [icon: IconName | 'gem', label: string][] = [
  ['storefront-outline', 'Local\nbusinesses'],
  ['pricetag-outline', 'Exclusive\noffers'],
  ['gem', 'Real\nsavings'],
  ['heart-outline', 'Stronger\ncommunities'],
];

export function Benefits() {
  // Each column except the first has a line at its left, which gives three dividers for four
  // columns.
  return (
    <View style={styles.row}>
      {BENEFITS.map(([icon, label], index) => (
        <View key={label} style={[styles.column, index > 0 && styles.divided]}>
          <View style={styles.icon}>
            {icon === 'gem' ? <Gem size={23} /> : <Icon name={icon} size={23} color={c.green} />}
          </View>
          <Text style={styles.label}>{label}</Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', marginTop: 22 },
  column: { flex: 1, alignItems: 'center', paddingHorizontal: 1 },
  divided: { borderLeftWidth: 1, borderLeftColor: c.border },
  icon: { height: 26, justifyContent: 'center' },
  label: {
    marginTop: 6,
    fontSize: 11,
    lineHeight: 15,
    fontWeight: '600',
    textAlign: 'center',
    color: c.textSoft,
  },
});
