/*
 * Shows the end of a lost game: the question it crashed on, the stake as the amount lost, and the
 * multiplier that question carried. CrashedView takes the question number and stake as props and
 * derives the rest from the ladder and the helpers in look, while both ways onward are callbacks
 * of the parent. CrashFlash is separate, holds no state, and lays a fading red sheet over the
 * page.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { Eased } from '@/platform/Eased';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { rungFor } from '@/utils/crashLadder';
import { formatMoney, worthAt, zoneAt } from './look';

const FLASH_MS = 600;
/** From this question on, the member could have banked about the stake or more. */
const REGRET_FROM = 8;

interface CrashedProps {
  questionNumber: number;
  stake: number;
  onPlayAgain: () => void;
  onBack: () => void;
}

export function CrashedView({ questionNumber, stake, onPlayAgain, onBack }: CrashedProps) {
  // The last question whose value could still have been banked: a crash at Q8 names Q7 and what
  // the stake was worth there. It is shown only from REGRET_FROM on, so a crash at Q1 never leads
  // to a line about Q0.
  const previousNumber = questionNumber - 1;
  return (
    <>
      <Headline symbol="💥" title="CRASHED!" text={`at Q${questionNumber}`} />
      <Card tone="bad" style={styles.card}>
        <Text style={styles.label}>LOST</Text>
        <Text style={styles.lost}>{`-${formatMoney(stake)}`}</Text>
        <Text style={[styles.multiplier, { color: zoneAt(questionNumber).ink }]}>
          {`Multiplier was ${rungFor(questionNumber).multiplier}x`}
        </Text>
      </Card>
      {questionNumber >= REGRET_FROM && (
        <Text style={styles.missed}>
          {`You could have cashed out at Q${previousNumber} for ${formatMoney(worthAt(previousNumber, stake))}`}
        </Text>
      )}
      <View style={styles.ways}>
        <Button title="Play Again" onPress={onPlayAgain} />
        <Button title="Back to Lobby" variant="secondary" onPress={onBack} />
      </View>
    </>
  );
}

/** Covers the whole page for a moment. */
export function CrashFlash() {
  // The layer stays mounted after the fade, so pointerEvents 'none' is what lets taps reach the
  // buttons beneath it. It is hidden from screen readers because it carries no information.
  return (
    <View aria-hidden style={styles.layer}>
      <Eased from={{}} to={{ opacity: 0 }} ms={FLASH_MS} style={styles.flash} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: 6 },
  label: { fontSize: 13, fontWeight: '700', color: colors.text2 },
  lost: { fontSize: 34, fontWeight: '800', color: colors.red },
  multiplier: { fontSize: 15, fontWeight: '700' },
  missed: { marginBottom: space.md, fontSize: 15, textAlign: 'center', color: colors.text2 },
  ways: { gap: 10 },
  layer: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, pointerEvents: 'none' },
  flash: { flex: 1, backgroundColor: colors.red },
});
