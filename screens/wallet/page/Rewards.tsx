/*
 * Shows the member's diamonds, gold and silver as three small cards in a row. `Rewards` fixes the
 * order and the wording, and `Reward` draws one card from them. The counts come from the parent,
 * and nothing is loaded here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { FitText } from '@/platform/FitText';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { countOrDash } from '@/utils/currency';
import type { RewardCounts } from './counts';

export function Rewards({ rewards }: { rewards: RewardCounts }) {
  // Each count may be undefined, and it is passed on like that instead of as 0, so that an unknown
  // balance doesn't look like an empty one.
  const { diamonds, gold, silver } = rewards;
  return (
    <View style={styles.row}>
      <Reward sign="💎" count={diamonds} name="Diamonds" note="earn only" isEarned />
      <Reward sign="🥇" count={gold} name="Gold" note="earn only" isEarned />
      <Reward sign="🥈" count={silver} name="Silver" note="practice" />
    </View>
  );
}

interface RewardProps {
  sign: string;
  count: number | undefined;
  name: string;
  note: string;
  isEarned?: boolean;
}

function Reward({ sign, count, name, note, isEarned }: RewardProps) {
  // The same text is used on the card and in its accessibility label, so both agree when the count
  // is missing. The label also leaves out the emoji.
  const countText = countOrDash(count);
  return (
    <Card style={[styles.card, isEarned && styles.earned]}>
      <View accessible aria-label={`${name}: ${countText}, ${note}`}>
        <Text allowFontScaling={false} style={styles.sign}>
          {sign}
        </Text>
        <FitText size={20} style={styles.count}>
          {countText}
        </FitText>
        <FitText size={13} maxFontSizeMultiplier={1.1} style={styles.name}>
          {name}
        </FitText>
        <Text maxFontSizeMultiplier={1.2} style={styles.note}>
          {note}
        </Text>
      </View>
    </Card>
  );
}

/**
 * Three cards of 84 and two gaps of 10 need a width of 272. Below that a card wraps to the next
 * line, and above it the cards share the spare width.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginBottom: space.xl },
  card: { flexGrow: 1, flexBasis: 84, marginBottom: 0, paddingHorizontal: 6 },
  earned: { borderWidth: 1, borderColor: colors.greenBorder },
  sign: { fontSize: 22, textAlign: 'center' },
  count: { marginTop: 4, fontWeight: '800', textAlign: 'center', color: colors.text1 },
  name: { fontWeight: '700', textAlign: 'center', color: colors.text1 },
  note: { fontSize: 12, textAlign: 'center', color: colors.text2 },
});
