/*
 * Renders the fixed texts that go around the list of pathways: a heading with a membership note,
 * and a closing note about fees. Neither component takes props or keeps state.
 */
import { StyleSheet, Text, View } from 'react-native';
import { SectionHead } from '@/member-frame/kit/SectionHead';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';

export function PathwaysHead() {
  return (
    <View style={styles.head}>
      <SectionHead title="Agent pathways" />
      <View style={styles.included}>
        <Text style={type.small}>Included with membership</Text>
        <Icon name="information-circle-outline" size={16} color={c.muted} />
      </View>
    </View>
  );
}

export function PathwaysEnd() {
  return (
    <Text style={styles.note}>
      The learning is included in your membership — you can study before you pay. The fee buys the
      certification and your first sitting, never the credential: certification also needs a passed
      exam and your first signed merchant.
    </Text>
  );
}

/**
 * `flexWrap` lets the membership note drop below the title on a narrow screen. `columnGap` keeps
 * the two apart while they share a line.
 */
const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: space.sm,
    marginVertical: space.md,
  },
  included: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  note: { ...type.small, marginBottom: space.lg, lineHeight: 19 },
});
