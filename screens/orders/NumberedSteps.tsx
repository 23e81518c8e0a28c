import { StyleSheet, Text, View } from 'react-native';
import { Card } from '../../member-frame/kit';
import { c, type } from '../../theme/tokens';

interface NumberedStepsProps {
  steps: readonly string[];
  /** Stands under them in small type. */
  note?: string;
}

export function NumberedSteps({ steps, note }: NumberedStepsProps) {
  return (
    <Card style={styles.steps}>
      {steps.map((step, at) => (
        <View key={step} style={styles.step}>
          <View style={styles.dot}>
            <Text allowFontScaling={false} style={styles.number}>
              {at + 1}
            </Text>
          </View>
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
  dot: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: c.greenSoft,
  },
  number: { fontSize: 13, fontWeight: '700', color: c.greenDark },
  words: { flex: 1 },
});
