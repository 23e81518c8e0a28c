/*
 * Shows the shop's balance, payout history and withdrawal form on one scrolling page, and takes a
 * withdrawal from the typed amount to its result. The balance's button opens the form, the form's
 * button asks for confirmation, and only the confirmed alert runs the payout. When that is done,
 * the form closes, the payout is kept as sentPayout and the data is read again. Each render then
 * looks that payout up in the fresh list, so the message follows its state.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { Card, Heading, Screen } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { type MerchantPayout, workspaceApi } from '@/screens/merchant/calls';
import { withCounts } from '@/screens/merchant/filters';
import { NOT_MERCHANT, NotMerchant, orNotMerchant } from '@/screens/merchant/gate';
import { shillings } from '@/screens/merchant/texts';
import { bvAlert } from '@/services/alert';
import { c, space, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { AboutPayouts, explainPayouts } from './AboutPayouts';
import { Balance } from './Balance';
import { BlockedNotice, blockReasonOf } from './BlockedNotice';
import { FILTERS, type Filter, filterWithdrawals } from './filters';
import { PayoutMethod } from './PayoutMethod';
import { PayoutRow } from './PayoutRow';
import { Totals } from './Totals';
import { type SentPayout, usePayout } from './usePayout';
import { WithdrawForm } from './WithdrawForm';

/**
 * A state other than 'failed' or 'paid' reads as still being sent, so an unfamiliar one never
 * promises that the money has left.
 */
function resultTextOf({ amountKes, state }: SentPayout): string {
  const amountText = shillings(amountKes);
  if (state === 'failed') return `${amountText} was not sent.`;
  return state === 'paid'
    ? `${amountText} is on its way to your M-Pesa.`
    : `${amountText} is being sent. It can take a few minutes; it shows here when it lands.`;
}

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** What the shop has earned, and the payouts to the owner's phone. */
export default function MerchantEarnings({ onNavigate, onBack }: Props) {
  // For a user without a shop, the load ends with NOT_MERCHANT as its data, so data must be
  // compared with it before it is used as a payout.
  const load = useAsync(() => orNotMerchant(workspaceApi.payout()), []);
  const [isOpen, setOpen] = useState(false);
  const [amount, setAmount] = useState('');
  const [filter, setFilter] = useState<Filter>('all');
  const [sentPayout, setSentPayout] = useState<SentPayout>();
  // Runs once a payout has gone through to a result. The amount is emptied so that the form opens
  // blank next time, and the refresh brings the new balance and history.
  const sending = usePayout((newPayout) => {
    setAmount('');
    setOpen(false);
    setSentPayout(newPayout);
    load.refresh();
  });
  // One value decides whether the header, filters, rows and footer appear, so they come and go
  // together and never have to handle NOT_MERCHANT themselves.
  const payout = load.loading || load.error || load.data === NOT_MERCHANT ? undefined : load.data;
  const rows = payout && filterWithdrawals(payout, filter);

  // Both must go: the result text takes sending.problem first and falls back on sentPayout, so
  // clearing one could bring the other's old message into view.
  const clearResult = () => {
    setSentPayout(undefined);
    sending.clear();
  };
  const askToWithdraw = (current: MerchantPayout) => {
    // Leaves the digits for the sentence in the alert: '•••• 014' becomes '014'.
    const lastDigits = current.payoutPhoneMasked.replace('•••• ', '');
    // Uses the amount from the render that opened the alert, so the sum sent is the sum the owner
    // read in its title.
    const sendPayout = () => {
      setSentPayout(undefined);
      void sending.run({ amountKes: Number(amount) });
    };
    bvAlert(
      `Withdraw ${shillings(Number(amount))}?`,
      `It goes to your M-Pesa number ending ${lastDigits}. Brivano pays the M-Pesa fee.`,
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Withdraw', onPress: sendPayout },
      ],
    );
  };

  function renderHeader(current: MerchantPayout) {
    // Any reason takes away both the button and the form, even if the form was already open when
    // fresh data brought the reason.
    const blockReason = blockReasonOf(current);
    // M-Pesa sends only whole shillings. Cents stay in the balance.
    const max = Math.floor(current.availableKes);
    // M-Pesa may have rejected the payout since then.
    const latestPayout = current.withdrawals.find(({ id }) => id === sentPayout?.id) ?? sentPayout;
    // A payout can fail in two ways: the request itself ends with a problem, or it is accepted and
    // a later read of the list has it as 'failed'. Both turn the text red.
    const hasFailed = Boolean(sending.problem) || latestPayout?.state === 'failed';
    // A problem with the request comes before the payout's own state. The empty string means that
    // there is nothing to tell, but the live region stays mounted around it.
    const resultText = sending.problem ?? (latestPayout ? resultTextOf(latestPayout) : '');
    return (
      <>
        <Balance
          availableKes={max}
          minPayout={blockReason || isOpen ? undefined : current.minKes}
          onRequest={() => {
            // The last payout's message would otherwise stand beside the form for the next one.
            clearResult();
            setOpen(true);
          }}
        />
        <BlockedNotice reason={blockReason} holdUntil={current.holdUntil} />
        {isOpen && !blockReason && (
          <WithdrawForm
            phone={current.payoutPhoneMasked}
            min={current.minKes}
            max={max}
            amount={amount}
            onChange={(newAmount) => {
              // A new amount makes the message about the earlier attempt out of date, so typing
              // removes it.
              setAmount(newAmount);
              clearResult();
            }}
            onFill={setAmount}
            busy={sending.busy}
            onCancel={() => {
              // Cancelling also drops the amount, so an abandoned figure isn't waiting when the
              // form is opened again.
              setOpen(false);
              setAmount('');
            }}
            onSend={() => askToWithdraw(current)}
          />
        )}
        <LiveRegion>
          {resultText !== '' && (
            <Text style={[styles.result, hasFailed && styles.failed]}>{resultText}</Text>
          )}
        </LiveRegion>
        <Totals payout={current} />
        <PayoutMethod payout={current} onChange={() => onNavigate('merchant-payout-number')} />
        <AboutPayouts />
        <Heading style={[type.h2, styles.history]}>Payout history</Heading>
      </>
    );
  }

  // The Screen's own scrolling is off because the List carries the header, rows and footer as one
  // page. The list's empty slot also serves users without a shop, who get NotMerchant there
  // instead of a line about payouts.
  return (
    <Screen
      title="Payouts"
      sub="Track money settled from completed orders."
      onBack={onBack}
      scroll={false}
      right={
        <Pressable
          role="button"
          aria-label="How payouts work"
          onPress={explainPayouts}
          style={styles.info}
        >
          <Icon name="information-circle-outline" size={24} color={c.textSoft} />
        </Pressable>
      }
    >
      <List
        load={load}
        rows={rows}
        keyOf={({ id }) => id}
        header={payout && renderHeader(payout)}
        filters={
          payout && {
            value: filter,
            onChange: setFilter,
            options: withCounts(FILTERS, 'failed', (key) => filterWithdrawals(payout, key).length),
          }
        }
        empty={
          load.data === NOT_MERCHANT ? (
            <NotMerchant onNavigate={onNavigate} />
          ) : (
            <Card>
              <Text style={type.body}>{filter === 'all' ? 'No payouts yet.' : 'None here.'}</Text>
            </Card>
          )
        }
        footer={
          payout && (
            <Text style={[type.small, styles.end]}>
              Amounts are cash in KSh. Diamonds are not paid out.
            </Text>
          )
        }
      >
        {(one, index) => <PayoutRow payout={one} last={index === (rows?.length ?? 0) - 1} />}
      </List>
    </Screen>
  );
}

const styles = StyleSheet.create({
  info: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  result: { ...type.body, marginBottom: space.md, color: c.greenDark },
  failed: { color: c.red },
  history: { marginBottom: space.md },
  end: { marginTop: space.lg, textAlign: 'center' },
});
