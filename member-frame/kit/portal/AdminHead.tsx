import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { c, radius, space, type } from '../../../theme/tokens';

interface AdminHeadProps {
  title: string;
  sub?: string;
  action?: ReactNode;
}

/** The head of a page of the admin console. */
export function AdminHead({ title, sub, action }: AdminHeadProps) {
  return (
    <View style={styles.head}>
      <View style={styles.pill}>
        <Text style={styles.console}>ADMIN CONSOLE</Text>
      </View>
      <View style={styles.row}>
        <View style={styles.words}>
          <Text role="heading" maxFontSizeMultiplier={1.2} style={styles.title}>
            {title}
          </Text>
          {sub && <Text style={type.small}>{sub}</Text>}
        </View>
        {action}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.sm, marginBottom: space.md },
  pill: {
    alignSelf: 'flex-start',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.pill,
    backgroundColor: c.greenSoft,
  },
  console: { fontSize: 12, fontWeight: '800', letterSpacing: 0.4, color: c.greenDark },
  // In large type the action stands below the words instead of breaking them.
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: space.md },
  words: { flexGrow: 1, flexShrink: 1, flexBasis: 180 },
  title: { fontSize: 28, fontWeight: '800', color: c.text },
});
