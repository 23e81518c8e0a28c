/*
 * Lists a contest's daily briefs in the order given, either in full or cut to the first few with a
 * count of the rest. With a cut, each title is also held to one line, which keeps a card short.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CreatorContest } from '@/member-frame/data/creatorContests';
import { Heading } from '@/member-frame/kit/Heading';
import { colors, mintType } from '@/theme/colors';

interface BriefsProps {
  briefs: CreatorContest['briefs'];
  /** How many to show. The rest are only counted. */
  max?: number;
}

/** What the clips of each day should be about. */
export function Briefs({ briefs, max = briefs.length }: BriefsProps) {
  // With 7 briefs and a max of 3 this is 4, shown as "+4 more". It is 0 without a max and negative
  // if max exceeds the number of briefs, and neither shows a count.
  const hiddenCount = briefs.length - max;
  return (
    <View style={styles.briefs}>
      <Heading style={styles.title}>Briefs</Heading>
      {briefs.slice(0, max).map(({ id, day_number, title }) => (
        <Text key={id} numberOfLines={max < briefs.length ? 1 : undefined} style={styles.brief}>
          <Text style={styles.day}>{`Day ${day_number}`}</Text>
          {` ${title}`}
        </Text>
      ))}
      {hiddenCount > 0 && <Text style={styles.more}>{`+${hiddenCount} more`}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  briefs: { gap: 4 },
  title: { fontSize: 15, fontWeight: '800', color: colors.text1 },
  brief: mintType.body,
  day: { fontWeight: '700', color: colors.greenVal },
  more: { fontSize: 13, color: colors.text3 },
});
