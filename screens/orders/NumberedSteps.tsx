/*
 * Draws a card that lists instruction texts in the order given, numbered from 1, with an optional
 * note below them.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { c, type } from '@/theme/tokens';

interface NumberedStepsProps {
  steps: readonly string[];
  /** Shown below the steps in small text. */
  note?: string;
}

/**
 * Each text doubles as its React key, so the strings of one list must differ. The number comes
 * from the position: index 0 shows 1, and moving a string renumbers the list.
 */
export function NumberedSteps({ steps, note }: NumberedStepsProps) {
  return (
    <Card style={styles.steps}>
      {steps.map((step, index) => (
        <View key={step} style={styles.step}>
          <Disc size={24}>
            <Text allowFontScaling={false} style={styles.number}>
              {index + 1}
            </Text>
          </Disc>
          <Text style={[type.body, styles.words]}>{step}</Text>
        </View>
      ))}
      {note && <Text style={type.small}>{note}</Text>}
    </Card>
  );
}

const styles = StyleSheet.create({
  steps: { gap: 10 },
  step: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  number: { fontSize: 13, fontWeight: '700', color: c.greenDark },
  words: { flex: 1 },
});
