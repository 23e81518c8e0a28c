/*
 * Asks the member to scan the merchant's code before the offer can be confirmed, with typing the
 * code as the alternative. It keeps no state: both buttons report through one callback, and the
 * parent decides what follows. While the member is short of earned diamonds both buttons are
 * disabled, and the hint says how many are needed. Below are the three steps, a warning and the
 * terms.
 */
import { StyleSheet, Text, View } from 'react-native';
import { endsLabel, type Merchant, type Offer, stillToPay } from '@/member-frame/data/merchants';
import { Button, Card, Heading } from '@/member-frame/kit';
import { InSight } from '@/member-frame/kit/InSight';
import { Notice } from '@/member-frame/kit/Notice';
import { Icon } from '@/platform/Icon';
import { isPriced } from '@/screens/diamonds/price';
import { c, type } from '@/theme/tokens';

interface CounterFirstProps {
  merchant: Merchant;
  offer: Offer;
  /** The number of earned diamonds that the member still needs. */
  shortfall: number;
  /**
   * Called without an argument for the camera, and with true for typing the code. The buttons wrap
   * it in arrow functions, because a press handler passed directly would receive the press event
   * as its first argument and so look like a manual request.
   */
  onScan: (manual?: true) => void;
}

/** Shown instead of the "Confirm" button until the member has scanned the code at the counter. */
export function CounterFirst({ merchant, offer, shortfall, onScan }: CounterFirstProps) {
  // Starts with a space and is empty for an offer without a price, so the third step reads
  // correctly either way: "Show the success screen" or the same followed by "and pay" and the
  // amount.
  const payText = isPriced(offer) ? ` and pay ${stillToPay(offer)}` : '';
  // The order matters, as the numbers shown come from the position in this array. The texts are
  // also the React keys, so no two steps may be the same.
  const steps = [
    'Scan the QR at the counter',
    'Confirm here — that is when diamonds are used',
    `Show the success screen${payText}`,
  ];
  // A shortfall of 1 reads "1 more earned diamond needed first.", and 2 or more use the plural. In
  // the terms line, filter(Boolean) drops an empty end label, so that no separator is left
  // dangling after "Once per member".
  return (
    <>
      <InSight>
        <Card style={styles.panel}>
          <Icon name="qr-code-outline" size={40} color={c.green} />
          <Heading>Scan merchant QR</Heading>
          <Text style={[type.small, styles.centred]}>
            {shortfall > 0
              ? `${shortfall} more earned ${shortfall === 1 ? 'diamond' : 'diamonds'} needed first.`
              : 'Ask the cashier to show the Brivano QR code.'}
          </Text>
          <Button
            title="Open scanner"
            icon="scan-outline"
            disabled={shortfall > 0}
            onPress={() => onScan()}
            style={styles.button}
          />
          <Button
            title="Enter merchant code instead"
            variant="secondary"
            disabled={shortfall > 0}
            onPress={() => onScan(true)}
            style={styles.button}
          />
        </Card>
      </InSight>
      <Card>
        <Heading style={[type.h3, styles.heading]}>How it works</Heading>
        <View style={styles.steps}>
          {steps.map((step, index) => (
            <View key={step} style={styles.step}>
              <Text allowFontScaling={false} style={styles.number}>
                {index + 1}
              </Text>
              <Text style={styles.text}>{step}</Text>
            </View>
          ))}
        </View>
      </Card>
      <Notice
        tone="orange"
        icon="warning-outline"
        text={`Only scan a QR displayed inside ${merchant.name}.`}
      >
        <Text style={type.small}>Never share a redemption code or screenshot.</Text>
      </Notice>
      <Text style={styles.terms}>
        {['Once per member', endsLabel(offer)].filter(Boolean).join(' · ')}
      </Text>
      <Text style={[type.tiny, styles.centred]}>
        Camera access is used only to scan the merchant QR.
      </Text>
    </>
  );
}

/**
 * The step number is a Text drawn as a disc: a radius of 14 is half of 28, and a line height equal
 * to the height centres the digit. Font scaling is off for it because a larger digit would outgrow
 * the fixed size.
 */
const styles = StyleSheet.create({
  panel: { alignItems: 'center', gap: 6, paddingVertical: 18 },
  centred: { textAlign: 'center' },
  button: { alignSelf: 'stretch', marginTop: 6 },
  heading: { marginBottom: 12 },
  steps: { flexDirection: 'row', gap: 10 },
  step: { flex: 1, alignItems: 'center', gap: 6 },
  number: {
    width: 28,
    height: 28,
    borderRadius: 14,
    overflow: 'hidden',
    fontSize: 14,
    lineHeight: 28,
    fontWeight: '800',
    textAlign: 'center',
    color: c.greenDark,
    backgroundColor: c.greenCircle,
  },
  text: { fontSize: 12, lineHeight: 16, textAlign: 'center', color: c.textSoft },
  terms: {
    marginBottom: 6,
    fontSize: 13,
    fontWeight: '600',
    textAlign: 'center',
    color: c.textSoft,
  },
});
