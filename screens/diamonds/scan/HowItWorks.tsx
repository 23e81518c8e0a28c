/*
 * Explains scanning as a row of three illustrated steps, followed by a notice on why a scan is
 * needed and a link for help. It holds no state and knows nothing of the scan in progress. The one
 * way out is `onHelp`, so the parent decides where help leads.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Heading } from '@/member-frame/kit/Heading';
import { Notice } from '@/member-frame/kit/Notice';
import { Icon, type IconName } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';

/**
 * The steps are drawn from left to right in this order, and each one after the first gets a line
 * joining it to the step before. `title` is also the React key, so two steps must not share one.
 */
const STEPS: { icon: IconName; title: string; text: string }[] = [
  { icon: 'qr-code-outline', title: 'Scan', text: 'Point at the\nmerchant code' },
  { icon: 'shield-checkmark-outline', title: 'Verify', text: 'Merchant\nreceives request' },
  { icon: 'pricetag-outline', title: 'Save', text: 'Discount is\nconfirmed' },
];

export function HowItWorks({ onHelp }: { onHelp: () => void }) {
  return (
    <>
      <Heading style={[type.h3, styles.heading]}>How scanning works</Heading>
      <View style={styles.steps}>
        {STEPS.map(({ icon, title, text }, index) => (
          <View key={title} style={styles.step}>
            {index > 0 && <View style={styles.rule} />}
            <Disc size={42}>
              <Icon name={icon} size={20} color={c.green} />
            </Disc>
            <Text style={styles.title}>{title}</Text>
            <Text style={styles.text}>{text}</Text>
          </View>
        ))}
      </View>
      <Notice
        icon="information-circle-outline"
        title="Why scan?"
        text="Scanning proves you are at the shop and lets the merchant approve your Diamond discount securely."
      >
        <Text style={type.tiny}>Brivano does not save camera images.</Text>
      </Notice>
      <TextLink title="Having trouble scanning? Get help" onPress={onHelp} />
    </>
  );
}

/**
 * `rule` is placed relative to its own step, so a left of -30% and a width of 60% centre it on the
 * border with the previous step. In a step 110 wide it runs from -33 to 33 and the 42-wide disc
 * starts at 34, so they don't touch.
 */
const styles = StyleSheet.create({
  heading: { marginTop: 6, marginBottom: 12 },
  steps: { flexDirection: 'row', marginBottom: 18 },
  step: { flex: 1, alignItems: 'center', gap: 4 },
  rule: {
    position: 'absolute',
    top: 20,
    left: '-30%',
    width: '60%',
    height: 1,
    backgroundColor: c.greenCircle,
  },
  title: { fontSize: 14, fontWeight: '700', color: c.text },
  text: { fontSize: 12, lineHeight: 16, textAlign: 'center', color: c.muted },
});
