/*
 * Shows the offer balance with its history and lets the owner buy diamonds by M-Pesa or from
 * earnings. The balance is loaded here and handed to useTopUp, which gives back the balance to
 * show, the message and the sending state. The form keeps amount, method and phone as local state;
 * isValid and the sending state decide whether the button works. M-Pesa sends at once, while
 * earnings pass through a confirmation first. Everything sits in the header of the list, so that
 * form and history scroll together.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row, Screen } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { List } from '@/member-frame/kit/List';
import { NewPayment } from '@/member-frame/kit/payment/NewPayment';
import { Field, MerchantHead } from '@/member-frame/kit/portal';
import { FitText } from '@/platform/FitText';
import { LiveRegion } from '@/platform/LiveRegion';
import { type OfferBalance, workspaceApi } from '@/screens/merchant/calls';
import { NOT_MERCHANT, NotMerchant, orNotMerchant } from '@/screens/merchant/gate';
import { PartHeading, PausedNotice } from '@/screens/merchant/kit';
import { shillings } from '@/screens/merchant/texts';
import { useUpdatable } from '@/screens/merchant/useUpdatable';
import { bvAlert } from '@/services/alert';
import { c, radius, type } from '@/theme/tokens';
import { formatWhole, kshCents } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { onlyDigits, toAmountText } from '@/utils/typed';
import { Movement } from './Movement';
import { Segments } from './Segments';
import { type Method, useTopUp } from './useTopUp';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** The diamonds that pay for the shop's offers, and the ways to get more. */
export default function MerchantOfferTopup({ onNavigate, onBack }: Props) {
  // May hold NOT_MERCHANT instead of a balance; the list's `empty` part then shows that notice in
  // place of "No movements yet."
  const load = useUpdatable(() => orNotMerchant(workspaceApi.offerBalance()), []);
  // Kept as text, as a field needs it. An empty field becomes 0 through Number, which is below the
  // minimum, so the button stays disabled.
  const [amount, setAmount] = useState('');
  const [method, setMethod] = useState<Method>('mpesa');
  const [phone, setPhone] = useState('');
  // The callback empties the amount field but leaves method and phone, so a further top-up needs
  // just a new amount.
  const topUp = useTopUp(load, () => setAmount(''));
  const { balance, message } = topUp;
  // Hides the form during a reload or after an error. Amount, method and phone live in this
  // component and not in the card, so they outlast that. Being a const, the test also tells
  // TypeScript that `balance` is defined inside the block.
  const isLoaded = balance && !load.loading && !load.error;
  const send = () => topUp.send(Number(amount), method, phone);
  // Asks first because the move can't be taken back. "Move" calls the `send` of the render in
  // which the question was opened, so the amount sent is the one named in the question.
  const askToMove = () =>
    bvAlert(
      `Move ${shillings(Number(amount))} from your earnings?`,
      'It becomes diamonds for your offers. You can’t withdraw it any more.',
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Move', onPress: send },
      ],
    );
  // History rows are keyed by kind and id together, so a top-up 5 and a redemption 5 don't clash.
  return (
    <Screen scroll={false} onBack={onBack}>
      <List
        load={load}
        rows={balance?.history}
        keyOf={({ id, kind }) => `${kind} ${id}`}
        header={
          <>
            <MerchantHead
              title="Offer balance"
              sub="Diamonds that pay for your offers' discounts."
            />
            {isLoaded && (
              <>
                {balance.shopPaused && <PausedNotice onNavigate={onNavigate} />}
                <Hero diamonds={balance.diamonds} />
                <Card>
                  <Heading>Top up</Heading>
                  <Segments
                    label="Pay with"
                    value={method}
                    options={[
                      { key: 'mpesa', label: 'M-Pesa' },
                      {
                        key: 'earnings',
                        label: `Earnings (${withoutBreaks(shillings(usableEarningsOf(balance)))})`,
                      },
                    ]}
                    onChange={setMethod}
                  />
                  <Field
                    label="Amount (KSh)"
                    aria-label="Top-up amount in shillings"
                    keyboardType="number-pad"
                    value={amount}
                    onChangeText={(typed) => {
                      // The state holds the result of toAmountText and not the raw typing, because
                      // Number(amount) is read from it for the estimate, the checks and the
                      // sending.
                      setAmount(toAmountText(typed));
                      topUp.clear();
                    }}
                    placeholder={`From ${minTopUpOf(balance)}`}
                  />
                  {method === 'mpesa' && (
                    <Field
                      label="M-Pesa number"
                      aria-label="M-Pesa number to pay from"
                      keyboardType="phone-pad"
                      value={phone}
                      onChangeText={setPhone}
                      placeholder="0712 345 678"
                    />
                  )}
                  <Estimate balance={balance} amount={Number(amount)} />
                  {method === 'earnings' && Number(amount) > usableEarningsOf(balance) && (
                    <Text style={styles.problem}>
                      {`You can use up to ${shillings(usableEarningsOf(balance))} of your earnings.`}
                    </Text>
                  )}
                  <Button
                    title={buttonTitleOf(topUp, method)}
                    disabled={
                      !isValid(balance, Number(amount), method, phone) ||
                      topUp.isSending ||
                      topUp.isWaiting
                    }
                    onPress={method === 'earnings' ? askToMove : send}
                    style={styles.send}
                  />
                  {topUp.isWaiting && <NewPayment onPress={topUp.startOver} />}
                  <LiveRegion>
                    {message && (
                      <Text style={[styles.news, !message.ok && styles.problem]}>
                        {message.text}
                      </Text>
                    )}
                  </LiveRegion>
                </Card>
                <PartHeading text="History" />
              </>
            )}
          </>
        }
        empty={
          load.data === NOT_MERCHANT ? (
            <NotMerchant onNavigate={onNavigate} />
          ) : (
            <Card>
              <Text style={type.body}>No movements yet.</Text>
            </Card>
          )
        }
      >
        {(entry) => <Movement entry={entry} />}
      </List>
    </Screen>
  );
}

/**
 * In shillings; used when the balance brings no minimum.
 */
const DEFAULT_MIN = 100;

/**
 * `||` also replaces a minimum of 0, so an amount of 0 stays below the minimum. The placeholder,
 * the estimate and isValid all read the minimum here and so agree.
 */
const minTopUpOf = ({ minTopupKes }: OfferBalance): number => minTopupKes || DEFAULT_MIN;

/** Only whole shillings can be moved. */
const usableEarningsOf = ({ earningsKes }: OfferBalance): number => Math.floor(earningsKes);

/** Keeps an amount on one line. */
const withoutBreaks = (amount: string): string => amount.replace(' ', '\u00A0');

/**
 * Applies the minimum to both methods, then the method's own condition: enough digits in the phone
 * number, or enough earnings.
 */
function isValid(balance: OfferBalance, amount: number, method: Method, phone: string): boolean {
  if (amount < minTopUpOf(balance)) return false;
  // Spaces don't count: "0712 345 678" has 10 digits, and without the leading 0 it still has the 9
  // required. With earnings of 1,250.75, up to 1250 can be moved.
  return method === 'mpesa' ? onlyDigits(phone).length >= 9 : amount <= usableEarningsOf(balance);
}

function buttonTitleOf(
  { isSending, isWaiting }: { isSending: boolean; isWaiting: boolean },
  method: Method,
) {
  // Sending is tested before waiting, so it wins if both are true. The button is disabled in both
  // states, and the title tells why.
  if (isSending) return 'Sending…';
  if (isWaiting) return 'Waiting for M-Pesa…';
  return method === 'earnings' ? 'Move from earnings' : 'Send M-Pesa prompt';
}

/**
 * `accessible` makes the block one element for screen readers, which read the label instead of the
 * separate texts.
 */
function Hero({ diamonds }: { diamonds: number }) {
  const diamondText = formatWhole(diamonds);
  return (
    <View accessible aria-label={`Offer balance ${diamondText} diamonds`} style={styles.hero}>
      <Text style={styles.light}>Offer balance</Text>
      <Row style={styles.balance}>
        <Gem size={28} color={c.white} />
        <View style={styles.grows}>
          <FitText size={34} style={styles.left}>
            {diamondText}
          </FitText>
        </View>
      </Row>
      <Text style={styles.light}>Each redemption uses the diamonds its offer needs.</Text>
    </View>
  );
}

function Estimate({ balance, amount }: { balance: OfferBalance; amount: number }) {
  const { diamondKes } = balance;
  // Written as !(x > 0) so that a missing price, NaN and 0 are all caught; the division below then
  // has a positive divisor.
  if (amount < minTopUpOf(balance) || !(diamondKes > 0)) return null;
  // Rounded down so as not to promise a diamond that isn't fully paid: 250 shillings at 0.7 each
  // make 357.14, shown as 357.
  const diamondText = formatWhole(Math.floor(amount / diamondKes));
  return (
    <Text style={type.small}>
      {`About ${diamondText} diamonds, at ${kshCents(diamondKes)} each (worked out exactly when paid).`}
    </Text>
  );
}

/**
 * `problem` holds just a colour and comes after `news` in the style array, where the later style
 * wins, so a failed message turns red and keeps its spacing.
 */
const styles = StyleSheet.create({
  hero: {
    gap: 6,
    marginBottom: 14,
    padding: 18,
    borderRadius: radius.md,
    backgroundColor: c.greenDark,
  },
  light: { fontSize: 14, color: c.white },
  balance: { gap: 10 },
  grows: { flex: 1 },
  left: { fontWeight: '800', color: c.white },
  send: { marginTop: 12 },
  news: { marginTop: 10, fontSize: 14, lineHeight: 20, color: c.greenDark },
  problem: { color: c.red },
});
