/*
 * Explains scoring, entry prices and free rounds in a scrolling side column. The scoring steps
 * depend on data that is loaded when the column appears, while the price table is computed from
 * the fee ladder once, when the module loads.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { getQuizEconomy, scoringSteps } from '@/member-frame/data/quizEconomy';
import { Button, Card } from '@/member-frame/kit';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { diamondsForFee, ENTRY_LADDER, jackpotFor } from '@/utils/quizPay';

/**
 * The header is simply the first row. A fee of 0.5 reads '$0.50'. The amounts stay in dollars,
 * because useMoney is a hook and can't be called out here.
 */
const FEE_ROWS = [
  ['Entry', 'Per correct', 'Jackpot'],
  ...ENTRY_LADDER.map((fee) => [
    `$${fee.toFixed(2)}`,
    `${diamondsForFee(fee)} ◇/correct`,
    `$${jackpotFor(fee)}`,
  ]),
];

interface HowItPaysProps {
  /** What free rounds are for. */
  practiceText: string;
  /** Adds a button that opens a free round. */
  onPractise?: () => void;
}

/** The column next to the quizzes in a wide window. */
export function HowItPays({ practiceText, onPractise }: HowItPaysProps) {
  const economy = useAsync(getQuizEconomy, []);
  // Steps, first cells and the cells of one row serve as React keys, so their texts must differ.
  // Without onPractise, the last card has text only.
  return (
    <ScrollView style={styles.side}>
      <Card>
        <Text style={styles.title}>How scoring works</Text>
        {scoringSteps(economy.data).map((step, index) => (
          <Text key={step} style={styles.text}>{`${index + 1}. ${step}`}</Text>
        ))}
      </Card>
      <Card>
        <Text style={styles.title}>Entry costs</Text>
        {FEE_ROWS.map((row) => (
          <View key={row[0]} style={styles.row}>
            {row.map((cell) => (
              <Text key={cell} style={[styles.text, styles.cell]}>
                {cell}
              </Text>
            ))}
          </View>
        ))}
      </Card>
      <Card>
        <Text style={styles.title}>Practice free</Text>
        <Text style={styles.text}>{practiceText}</Text>
        {onPractise && (
          <Button title="Start a Silver round" onPress={onPractise} style={styles.button} />
        )}
      </Card>
    </ScrollView>
  );
}

/**
 * A ScrollView grows by default, so flexGrow 0 is needed to hold the column at 320.
 */
const styles = StyleSheet.create({
  side: { flexGrow: 0, width: 320, marginLeft: 2 * space.lg },
  title: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: { marginTop: 6, fontSize: 13, lineHeight: 19, color: colors.text2 },
  button: { marginTop: 12 },
  row: { flexDirection: 'row' },
  cell: { flex: 1 },
});
