/*
 * Draws an order's timeline as a row of marks joined by lines, filled as far as the order has
 * come. Each step draws two half lines, one on either side of its mark, and neighbouring halves
 * meet to form one line. The row is exposed to screen readers as a single element that lists the
 * finished steps.
 */
import { StyleSheet, View } from 'react-native';
import { FitText } from '@/platform/FitText';
import { Icon, type IconName } from '@/platform/Icon';
import type { MerchantOrderRecord } from '@/screens/merchant/calls';
import { c } from '@/theme/tokens';
import { lookUp } from '@/utils/lookUp';

/**
 * The keys come from the server's timeline, so a key without an icon here is allowed and gets a
 * plain circle.
 */
const ICONS: Readonly<Record<string, IconName | undefined>> = {
  paid: 'document-text-outline',
  accepted: 'checkmark',
  preparing: 'restaurant-outline',
  ready: 'cube-outline',
  collected: 'flag-outline',
};

export function OrderStepper({ timeline }: Pick<MerchantOrderRecord, 'timeline'>) {
  const doneSteps = timeline.filter((step) => step.done);
  // This is -1 when nothing is done, so no line is coloured. With the first three of five steps
  // done it is 2: the lines up to the third mark are green, and both halves between the third and
  // fourth stay grey.
  const currentIndex = timeline.findLastIndex((step) => step.done);
  const progressText = doneSteps.map(({ label }) => label).join(', ') || 'not started';
  return (
    <View accessible aria-label={`Progress: ${progressText}`} style={styles.row}>
      {timeline.map((step, index) => (
        <View key={step.key} style={styles.step}>
          <View style={styles.line}>
            <Connector isHidden={index === 0} isReached={index <= currentIndex} />
            <View style={[styles.mark, step.done && styles.done]}>
              <Icon
                name={lookUp(ICONS, step.key) ?? 'ellipse-outline'}
                size={16}
                color={step.done ? c.white : c.muted}
              />
            </View>
            <Connector isHidden={index === timeline.length - 1} isReached={index < currentIndex} />
          </View>
          <FitText
            size={11}
            maxFontSizeMultiplier={1.1}
            style={[styles.label, step.done && styles.bold]}
          >
            {step.key === 'collected' ? 'Complete' : step.label}
          </FitText>
        </View>
      ))}
    </View>
  );
}

/**
 * A hidden half keeps its width, because opacity leaves the layout alone. Without it, the first
 * and last marks would move off the centre of their steps.
 */
const Connector = ({ isHidden, isReached }: { isHidden: boolean; isReached: boolean }) => (
  <View style={[styles.connector, isReached && styles.reached, isHidden && styles.hidden]} />
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', marginVertical: 16 },
  step: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center' },
  connector: { flex: 1, height: 2, backgroundColor: c.border },
  reached: { backgroundColor: c.green },
  hidden: { opacity: 0 },
  mark: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 16,
    backgroundColor: c.white,
  },
  done: { borderColor: c.green, backgroundColor: c.green },
  label: { textAlign: 'center', color: c.muted },
  bold: { fontWeight: '700', color: c.text },
});
