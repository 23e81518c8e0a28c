/*
 * Shows three facts about a member side by side, each with an icon, a title and a value. Missing
 * values are filled in on the way, so the row keeps its three boxes however little is known of the
 * member.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CommunityPerson } from '@/member-frame/data/people';
import { FitText } from '@/platform/FitText';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';

export function Facts({ member }: { member: CommunityPerson }) {
  const { role, education, city, location } = member;
  // An empty role becomes "Member", and an empty education gives way to the city. If that is empty
  // too, the box shows a dash. The languages are the same for everyone.
  const facts = [
    { icon: 'school-outline', title: role || 'Member', value: education || city },
    { icon: 'navigate-outline', title: 'From', value: location },
    { icon: 'people-outline', title: 'Speaks', value: 'English, Swahili' },
  ] as const;
  return (
    <View style={styles.facts}>
      {facts.map(({ icon, title, value }) => (
        <View key={icon} style={styles.fact}>
          <Icon name={icon} size={20} color={c.green} />
          <FitText size={13} maxLines={2} maxFontSizeMultiplier={1.1} style={styles.factTitle}>
            {title}
          </FitText>
          <Text numberOfLines={2} style={styles.factValue}>
            {value || '—'}
          </Text>
        </View>
      ))}
    </View>
  );
}

/**
 * `flex: 1` gives the boxes equal widths, whatever their text.
 */
const styles = StyleSheet.create({
  facts: { flexDirection: 'row', gap: space.sm },
  fact: {
    flex: 1,
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 6,
    paddingVertical: 12,
    borderRadius: radius.md,
    backgroundColor: c.surface2,
  },
  factTitle: { fontWeight: '800', textAlign: 'center', color: c.text },
  factValue: { fontSize: 12, textAlign: 'center', color: c.muted },
});
