/*
 * Draws the streak as a circle whose four borders are coloured one by one, with the day and the
 * coin multiplier inside.
 */
import { StyleSheet, Text, View } from 'react-native';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { STREAK_CYCLE, streakMultiplier } from '@/utils/dailyLadder';

/** The day of the streak. The four quarters of the ring light up during the cycle. */
export function Ring({ day }: { day: number }) {
  // With a cycle of 30, day 8 gives 27 and lights the right side, while day 15 gives exactly 50
  // and leaves the bottom dark until day 16. On day 30 the remainder is 0, so only the top stays
  // lit, as it depends on `day` alone.
  const percent = Math.round(((day % STREAK_CYCLE) / STREAK_CYCLE) * 100);
  const ringColor = (isLit: boolean) => (isLit ? colors.gold : colors.border);
  // One decimal is kept even for whole numbers, as in "1.0x".
  const multiplier = streakMultiplier(day).toFixed(1);
  // `accessible` makes the ring a single element, read by its label instead of as three texts.
  return (
    <View
      accessible
      aria-label={`${day} day streak, coins times ${multiplier}`}
      style={[
        styles.ring,
        {
          borderTopColor: ringColor(day > 0),
          borderRightColor: ringColor(percent > 25),
          borderBottomColor: ringColor(percent > 50),
          borderLeftColor: ringColor(percent > 75),
        },
      ]}
    >
      <Text allowFontScaling={false} style={styles.day}>
        {day}
      </Text>
      <Text allowFontScaling={false} style={styles.label}>
        DAY STREAK
      </Text>
      <Text allowFontScaling={false} style={styles.pill}>{`${multiplier}x coins`}</Text>
    </View>
  );
}

/**
 * The radius is half the width, which makes the box round. The size is fixed, which is why the
 * texts inside don't scale.
 */
const styles = StyleSheet.create({
  ring: {
    width: 190,
    height: 190,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.lg,
    borderWidth: 12,
    borderRadius: 95,
    backgroundColor: colors.bg1,
  },
  day: { fontSize: 46, fontWeight: '800', lineHeight: 52, color: colors.text1 },
  label: { fontSize: 12, fontWeight: '700', color: colors.text2 },
  pill: {
    marginTop: 6,
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '700',
    color: colors.goldVal,
    backgroundColor: colors.goldBg,
  },
});
