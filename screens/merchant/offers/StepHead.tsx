/*
 * Draws the title and progress bar above a two-step form, worked out from the step number alone.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Heading, Progress, Row } from '@/member-frame/kit';
import { type } from '@/theme/tokens';

/** Shows which step of the offer form is open. */
export function StepHead({ step }: { step: 1 | 2 }) {
  // Serves as both the visible text and the spoken label of the bar, so the two can't differ. The
  // bar shows 50 percent for step 1 and 100 for step 2.
  const name = step === 1 ? 'Offer details' : 'Review & publish';
  return (
    <View style={styles.head}>
      <Heading level={1} style={type.h1}>
        {step === 1 ? 'Create offer' : 'Review offer'}
      </Heading>
      <Row style={styles.row}>
        <Text style={styles.name}>{name}</Text>
        <View style={styles.track}>
          <Progress pct={step * 50} accessibilityLabel={name} />
        </View>
        <Text style={type.small}>{`${step} of 2`}</Text>
      </Row>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { gap: 8, marginBottom: 14 },
  row: { flexWrap: 'wrap', gap: 10 },
  name: { ...type.body, fontWeight: '700' },
  track: { flexGrow: 1, minWidth: 60 },
});
