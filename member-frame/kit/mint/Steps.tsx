/*
 * Lists texts in a card, each beside a disc with its number. The numbers come from the order of
 * `steps`, so callers should not write them into the texts.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit/Card';
import { Heading } from '@/member-frame/kit/Heading';
import { colors, mintType } from '@/theme/colors';

interface StepsProps {
  title?: ReactNode;
  /**
   * Each text is also the React key, so no two steps may be the same. With an empty list, the card
   * has just its heading.
   */
  steps: readonly string[];
  /** The last step is the reward, in gold. */
  endsWithReward?: boolean;
}

/** A card with numbered steps. */
export function Steps({ title = 'How it works', steps, endsWithReward }: StepsProps) {
  // With three steps and `endsWithReward`, index 2 is the last: its disc shows 3 in gold. Discs
  // are hidden from screen readers, which read the texts alone.
  return (
    <Card>
      <Heading style={styles.title}>{title}</Heading>
      {steps.map((step, index) => (
        <View key={step} style={styles.row}>
          <View
            aria-hidden
            style={[styles.disc, endsWithReward && index === steps.length - 1 && styles.gold]}
          >
            <Text allowFontScaling={false} style={styles.number}>
              {index + 1}
            </Text>
          </View>
          <Text style={styles.step}>{step}</Text>
        </View>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  title: mintType.h3,
  row: { flexDirection: 'row', gap: 12, marginTop: 12 },
  disc: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: colors.btnBg,
  },
  gold: { backgroundColor: colors.goldVal },
  number: { fontSize: 14, fontWeight: '800', color: colors.btnInk },
  step: { flex: 1, paddingTop: 3, fontSize: 15, lineHeight: 21, color: colors.text2 },
});
