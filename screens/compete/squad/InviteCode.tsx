/*
 * Shows an invite code in a highlighted card, with spaced letters that are easier to tell apart.
 */
import { StyleSheet, Text } from 'react-native';
import { Card } from '@/member-frame/kit';
import { FitText } from '@/platform/FitText';
import { colors } from '@/theme/colors';

/** The code that friends join with, large enough to read out. */
export function InviteCode({ code }: { code: string }) {
  // Shows the code as it is given. Callers deal with an empty one: `NewSquad` passes "???", and
  // `JoinedSquad` leaves the card out.
  return (
    <Card tone="good">
      <Text style={styles.label}>INVITE CODE</Text>
      <FitText size={26} style={styles.code}>
        {code}
      </FitText>
    </Card>
  );
}

const styles = StyleSheet.create({
  label: { fontSize: 12, fontWeight: '700', textAlign: 'center', color: colors.text2 },
  code: {
    marginTop: 6,
    fontWeight: '800',
    letterSpacing: 2,
    textAlign: 'center',
    color: colors.greenVal,
  },
});
