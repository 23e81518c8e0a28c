import { StyleSheet, Text, View } from 'react-native';
import type { CommunityPerson } from '@/member-frame/data/people';
import { Card, Heading } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Icon, type IconName } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';

export function InfoAbout({ member }: { member: CommunityPerson }) {
  const { name, bio, city, role, education, age } = member;
  const facts: [IconName, string | undefined][] = [
    ['location', city],
    ['briefcase', role || 'Member'],
    ['school', education],
    ['hourglass-outline', age ? `${age} years` : ''],
  ];
  return (
    <Card>
      <View style={styles.head}>
        <Disc size={32} background={c.green}>
          <Icon name="heart" size={17} color={c.white} />
        </Disc>
        <Heading style={[type.h3, styles.title]}>{`About ${name}`}</Heading>
      </View>
      {bio ? <Text style={styles.bio}>{withoutGaps(bio)}</Text> : null}
      <View style={styles.facts}>
        {facts.map(([icon, value], index) => (
          <View key={icon} style={[styles.fact, index > 0 && styles.divided]}>
            <Icon name={icon} size={18} color={c.green} />
            <Text numberOfLines={1} style={styles.value}>
              {value || '—'}
            </Text>
          </View>
        ))}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  title: { flex: 1, minWidth: 0 },
  bio: { marginTop: 10, fontSize: 14, lineHeight: 21, color: c.textSoft },
  facts: { flexDirection: 'row', marginTop: space.md },
  fact: { flex: 1, alignItems: 'center', gap: 4, paddingHorizontal: 4 },
  divided: { borderLeftWidth: StyleSheet.hairlineWidth, borderLeftColor: '#D5DAE1' },
  value: { fontSize: 12, color: c.textSoft },
});
