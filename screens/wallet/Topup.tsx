/*
 * Collects an amount and a phone number and asks for an M-Pesa prompt. The request runs through
 * `useAction` and ends in one of two ways: a new top-up, whose alert leads to the status page, or
 * word that a top-up has already arrived, which leads to the wallet. If a top-up is pending that
 * wasn't just sent from here, the status page is drawn in place of the form. Amounts are in
 * shillings, and the fee is worked out from the amount on each render.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import {
  ARRIVED_TOPUP,
  askForTopup,
  chargeFor,
  type Topup,
  topupOnce,
  usePendingTopup,
} from '@/member-frame/data/topups';
import { Button, Card, Chip } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import TopupStatus from './TopupStatus';

export { TopupStatus };

/** In shillings. */
const TOPUP_AMOUNTS = [50, 100, 200, 500, 1000];

/**
 * Returns the number as "254" and nine more characters, or `undefined` if it has another length.
 */
export function formatPhone(phoneText: string): string | undefined {
  // Spaces, plus signs, brackets, dots and hyphens go first, so that a leading 0 is found even
  // behind them. "0712 345 678" becomes "0712345678" and then "254712345678".
  const plain = phoneText.replace(/[\s+().-]/g, '').replace(/^0/, '254');
  // Covers numbers typed without any prefix: "712345678" gets "254" in front, while "+254 712 345
  // 678" already starts with it after the clean-up.
  const phone = plain.startsWith('254') ? plain : `254${plain}`;
  // A short entry such as "0712" ends up as "254712", six characters long, and is turned down.
  return phone.length === 12 ? phone : undefined;
}

/** Tops up the cash wallet with an M-Pesa prompt on the member's phone. */
export default function TopupScreen({
  onNavigate: go,
  onForward,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onForward' | 'onBack'>) {
  // `forget` is handed to the status page as its way back to this form.
  const { payment: pendingTopup, forget } = usePendingTopup();
  // Set once and not cleared while this page is mounted. Without it, the pending top-up would swap
  // the form for the status page as soon as the request is done, underneath the open alert.
  const [isPromptSent, setPromptSent] = useState(false);
  // Has to be one of `TOPUP_AMOUNTS`, or no chip would be selected at first.
  const [amount, setAmount] = useState(200);
  const [phoneText, setPhoneText] = useState('');
  const numberField = useRef<TextInput>(null);
  // The fee may be 0, and then neither the chips nor the sums mention one. For an amount of 200
  // and a fee of 5, the button and the total would both show 205.
  const fee = chargeFor(amount);
  const total = ksh(amount + fee);
  // A rough check on the raw text, which only decides whether the button and the sums appear
  // ready. Nine is the length of the shortest complete entry, "712345678". Spaces count here, so
  // `formatPhone` still has the last word in `send`.
  const hasPhone = phoneText.length >= 9;

  // Uses the amount and phone of the top-up it is given rather than the form's state, which the
  // member may have changed since.
  const showPromptSent = ({ paymentId, amount: topupAmount, phone }: Topup) => {
    setPromptSent(true);
    const onPress = () => go('topup-status', { paymentId, amount: topupAmount, phone });
    bvAlert(
      'Payment Request Sent!',
      `Check your phone (${phone}) for the Mobile Money prompt.\nEnter your Mobile Money PIN to complete.`,
      // A tap outside the alert also opens the next page, which waits for the payment.
      [{ text: 'OK', style: 'cancel', onPress }],
    );
  };
  const sending = useAction(askForTopup, {
    alert: 'Failed',
    failure: 'Could not initiate payment',
    // `ARRIVED_TOPUP` is a marker and not a top-up, so it is sorted out first. After that line the
    // result has no payment to wait for.
    onDone(topup) {
      if (topup !== ARRIVED_TOPUP) return showPromptSent(topup);
      // Names no amount: it may have been asked for in dollars, on another page.
      bvAlert('Top up successful!', 'The money is in your wallet.');
      onForward('wallet');
    },
    once: topupOnce(go, ARRIVED_TOPUP),
  });
  // Also called from the keyboard's done key, which doesn't pass the disabled button, so the phone
  // is checked again here. The request carries the amount without the fee.
  const send = () => {
    const phone = formatPhone(phoneText);
    if (phone) void sending.run({ shillings: amount }, phone);
    else bvAlert('Invalid Phone', 'Enter a valid Safaricom number (e.g. 0712345678)');
  };

  // Not for a request from this page: its alert opens the status page.
  if (pendingTopup && !sending.busy && !isPromptSent) {
    // The pending payment takes the place of route parameters, so the status page works the same
    // whether it was navigated to or drawn here.
    return (
      <TopupStatus
        params={{ ...pendingTopup }}
        onNavigate={go}
        onForward={onForward}
        onNewPayment={forget}
      />
    );
  }
  return (
    <MintPage
      onBack={onBack}
      backLabel="← Top Up Wallet"
      missing={
        !hasPhone && !sending.busy && { text: 'Enter your M-Pesa number.', field: numberField }
      }
      footer={
        <>
          {sending.lostArgs && (
            <Notice tone="orange" title="Not confirmed yet" text={sending.problem} />
          )}
          <View testID="topup-send">
            <Button
              title={`Send payment request — ${total}`}
              busy={sending.busy}
              disabled={!hasPhone}
              onPress={send}
            />
          </View>
          <Text maxFontSizeMultiplier={1.3} style={styles.hint}>
            You'll receive a Mobile Money prompt on your phone. Enter your PIN to complete.
          </Text>
        </>
      }
    >
      <Text style={styles.label}>Select amount (KES)</Text>
      <View accessible aria-label={`KES ${amount}`} style={styles.box}>
        <Text style={styles.unit}>KES</Text>
        <Text style={styles.amount}>{amount}</Text>
      </View>
      <View style={styles.chips}>
        {TOPUP_AMOUNTS.map((kes) => (
          <View key={kes} style={styles.choice}>
            <Chip label={`${kes}`} selected={kes === amount} onPress={() => setAmount(kes)} />
            {chargeFor(kes) > 0 && <Text style={styles.note}>{`+${chargeFor(kes)} fee`}</Text>}
          </View>
        ))}
      </View>
      <Field
        ref={numberField}
        label="Mobile Money phone number"
        testID="topup-phone"
        value={phoneText}
        onChangeText={setPhoneText}
        inputMode="tel"
        autoComplete="tel"
        placeholder="0712 345 678"
        returnKeyType="done"
        onSubmitEditing={send}
        right={
          <View>
            <StatusPill dot={false} tone={colors.mpesa} label="Mobile Money" />
          </View>
        }
      />
      {hasPhone && (
        <Card style={styles.sums}>
          <ValueRow label="Amount" value={ksh(amount)} />
          {fee > 0 && <ValueRow label="Service fee" value={ksh(fee)} />}
          <ValueRow strong label="Total" value={total} color={colors.greenVal} />
        </Card>
      )}
    </MintPage>
  );
}

/**
 * The negative margin of `note` pulls the fee up towards its chip, so that it reads as part of it.
 */
const styles = StyleSheet.create({
  label: { marginBottom: 8, fontSize: 14, fontWeight: '600', color: colors.text2 },
  box: {
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 10,
    marginBottom: space.md,
    padding: space.md,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  unit: { fontSize: 16, fontWeight: '700', color: colors.text2 },
  amount: { fontSize: 32, fontWeight: '800', color: colors.text1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', marginBottom: space.sm },
  choice: { alignItems: 'center' },
  note: { marginTop: -6, marginBottom: 8, fontSize: 12, color: colors.text2 },
  sums: { marginTop: space.md },
  hint: { marginTop: 8, fontSize: 13, textAlign: 'center', color: colors.text2 },
});
