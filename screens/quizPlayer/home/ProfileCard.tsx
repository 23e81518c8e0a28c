/*
 * Shows how complete a member's profile is, as a card with the percentage and a wrapping set of
 * chips for the separate parts. Card and chips share one `onPress`, so a chip leads to the same
 * place as the card, whichever part it names.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Completeness } from '@/member-frame/data/olderHome';
import { Card, Chip } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';

interface ProfileCardProps {
  completeness: Completeness;
  onPress: () => void;
}

/** Links to what is missing in the member's profile. */
export function ProfileCard({ completeness, onPress }: ProfileCardProps) {
  const { percent, done, total, ...flags } = completeness;
  // The count comes from the totals, not from the chips below: a total of 8 with 3 done reads "5
  // fields left". It isn't clamped, so `done` must not exceed `total`.
  const left = total - done;
  // Pairs appear as chips in this order, and the names double as React keys, so they must stay
  // unique. Password and Alerts have no flag and are fixed as done.
  const parts: [name: string, isDone: boolean][] = [
    ['Name', flags.hasName],
    ['Password', true],
    ['Email', flags.hasEmail],
    ['Gender', flags.hasGender],
    ['Socials', flags.hasSocials],
    ['University', flags.hasUniversity],
    ['Referral', flags.hasReferral],
    ['Alerts', true],
  ];
  return (
    <View style={styles.block}>
      <Card onPress={onPress} style={styles.card}>
        <View style={styles.ring}>
          <Text allowFontScaling={false} style={styles.percent}>{`${percent}%`}</Text>
        </View>
        <Text style={styles.title}>Finish your profile →</Text>
        <Text style={styles.text}>
          {`${pluralize(left, 'field')} left. A complete profile ranks higher in task matching.`}
        </Text>
      </Card>
      <View style={styles.chips}>
        {parts.map(([name, isDone]) => (
          <Chip
            key={name}
            label={isDone ? `✓ ${name}` : name}
            selected={isDone}
            onPress={onPress}
          />
        ))}
      </View>
    </View>
  );
}

/**
 * The ring is a circle because its radius of 38 is half its side of 76, so change them together.
 * The percentage opts out of font scaling to stay inside this fixed size.
 */
const styles = StyleSheet.create({
  block: { marginBottom: space.md },
  card: { alignItems: 'center' },
  ring: {
    width: 76,
    height: 76,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 6,
    borderColor: colors.green,
    borderRadius: 38,
  },
  percent: mintType.h2,
  title: { marginTop: 10, fontSize: 17, fontWeight: '700', color: colors.text1 },
  text: { ...mintType.body, marginTop: 4, textAlign: 'center' },
  chips: { flexDirection: 'row', flexWrap: 'wrap' },
});
