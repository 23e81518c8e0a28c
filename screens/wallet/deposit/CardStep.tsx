/*
 * Previews the card payment form without taking a payment. Typed values are formatted on each
 * change and held only in this component's state, so they are gone when it unmounts. The pay
 * button becomes available once all the fields have text, and it opens an alert that says the card
 * was not charged.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Notice } from '@/member-frame/kit/Notice';
import { useNewHeading } from '@/platform/tapRule';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { onlyDigits } from '@/utils/typed';

/**
 * Shared by the visible heading and useNewHeading, so the two can't drift apart.
 */
const TITLE = 'Pay with Card';

/** Returns a number such as "4242 4242 4242 4242". */
const formatCardNumber = (text: string): string =>
  text
    .replace(/[^\d ]/g, '')
    .replace(/(\d{4})(?=\d)/g, '$1 ')
    .trim()
    .slice(0, 19);

/** Returns a date such as "12/28". */
function formatExpiry(text: string): string {
  // Starts from the digits alone, so the slash added by the previous change is dropped and placed
  // afresh.
  const date = onlyDigits(text);
  // "122" becomes "12/2", and digits after the fourth are cut. The slash waits for a third digit:
  // if "12" already had one, deleting it would bring it straight back and the member could not get
  // past it.
  return date.length > 2 ? `${date.slice(0, 2)}/${date.slice(2, 4)}` : date;
}

/** Shows what paying by card will look like. Nothing typed here is sent or stored. */
export function CardStep({ amount, onBack }: { amount: number; onBack: () => void }) {
  const { fmtWalletUSD } = useMoney();
  const [cardNumber, setCardNumber] = useState('');
  const [expiry, setExpiry] = useState('');
  const [cvv, setCvv] = useState('');
  const [holder, setHolder] = useState('');
  // Adds 2.9% and a fixed 0.30 to the amount: 20 gives 20 + 0.58 + 0.30 = 20.88. The method list
  // in Deposit states the same fee as text, so a change here must be made there too.
  const total = fmtWalletUSD(amount + amount * 0.029 + 0.3);
  useNewHeading(TITLE);
  return (
    <Card>
      <Heading style={styles.title}>{TITLE}</Heading>
      <Text style={styles.text}>{`Enter your card details to add ${fmtWalletUSD(amount)}`}</Text>
      <Notice
        tone="orange"
        title="SOON"
        text="Card is not live yet -- this flow is here so you can see it. Mobile money is the rail that settles today."
      />
      <Field
        label="Card Number"
        value={cardNumber}
        onChangeText={(typed) => setCardNumber(formatCardNumber(typed))}
        inputMode="numeric"
        autoComplete="cc-number"
        placeholder="4242 4242 4242 4242"
      />
      <View style={styles.pair}>
        <Field
          label="Expiry"
          value={expiry}
          onChangeText={(typed) => setExpiry(formatExpiry(typed))}
          inputMode="numeric"
          autoComplete="cc-exp"
          placeholder="MM/YY"
          style={styles.half}
        />
        <Field
          secure
          label="CVV"
          value={cvv}
          onChangeText={setCvv}
          inputMode="numeric"
          autoComplete="cc-csc"
          placeholder="123"
          maxLength={4}
          style={styles.half}
        />
      </View>
      <Field
        label="Cardholder Name"
        value={holder}
        onChangeText={setHolder}
        autoCapitalize="words"
        autoComplete="name"
        placeholder="Wanjiku Kamau"
      />
      <Text style={styles.text}>
        🔒 Card details are handled by the payment processor. Brivano never stores them.
      </Text>
      <ValueRow strong label="Total to pay" value={total} />
      <Button
        title={`Pay ${total}`}
        disabled={!(cardNumber && expiry && cvv && holder)}
        onPress={() =>
          bvAlert(
            'Processing',
            `Card payment of ${fmtWalletUSD(amount)} is being processed...\n\nThis feature is being connected. Your card was not charged.`,
          )
        }
      />
      <TextLink title="← Back" onPress={onBack} />
    </Card>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 19, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, marginVertical: 6 },
  pair: { flexDirection: 'row', gap: 10 },
  half: { flex: 1 },
});
