/*
 * Holds two small displays shared by the crash screens: a tinted badge for a tone, and a row of
 * progress dots. Both get their colours from the tones in look and keep no state, so the caller
 * decides what they show.
 */
import { StyleSheet, Text, View } from 'react-native';
import { colors } from '@/theme/colors';
import { tintOf } from '@/theme/palettes';
import { radius, space } from '@/theme/tokens';
import { type Tone, zoneAt } from './look';

/**
 * The label defaults to the tone's own, and a caller can replace it while keeping the colours, as
 * with "Next: …" on the deciding screen.
 */
export function ToneBadge({ tone, label = tone.label }: { tone: Tone; label?: string }) {
  return (
    <View style={[styles.badge, { backgroundColor: tintOf(tone.color) }]}>
      <Text maxFontSizeMultiplier={1.3} style={[styles.label, { color: tone.ink }]}>
        {label}
      </Text>
    </View>
  );
}

interface DotsProps {
  count: number;
  /** How many questions are answered. */
  answeredCount: number;
  /** Marks the next question instead of the last answered one. */
  isNextMarked?: boolean;
}

/** The progress of a game, with a dot for each question. */
export function Dots({ count, answeredCount, isNextMarked }: DotsProps) {
  // With four answered, dots 1 to 4 take their zone colours. Then either dot 5 is highlighted as
  // next, or dot 4 is enlarged as the one reached. With none answered and no next mark, all stay
  // plain. The order of the style array matters, since later entries override the base colour and
  // size.
  return (
    <View aria-hidden style={styles.dots}>
      {Array.from({ length: count }, (_, index) => index + 1).map((questionNumber) => (
        <View
          key={questionNumber}
          style={[
            styles.dot,
            questionNumber <= answeredCount && { backgroundColor: zoneAt(questionNumber).color },
            isNextMarked && questionNumber === answeredCount + 1 && styles.next,
            !isNextMarked && questionNumber === answeredCount && styles.reached,
          ]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { paddingHorizontal: 9, paddingVertical: 4, borderRadius: radius.pill },
  label: { fontSize: 12, fontWeight: '800' },
  dots: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    marginVertical: space.sm,
  },
  dot: { width: 6, height: 6, borderRadius: 5, backgroundColor: colors.track },
  next: { backgroundColor: colors.text1 },
  reached: { width: 10, height: 10 },
});
