/*
 * Turns a typed amount, a source wallet and payout details into a withdrawal request. Figures from
 * the route params serve until the server's info arrives, and both go through `sourceIn`, which
 * settles on one source. Whether the amount exceeds that source, or the source is still locked,
 * then steers the error at the field, the fee estimate and the button alike. Pressing the button
 * checks the details before it sends, and a payout and a refusal lead to different screens. The
 * amount and the details live in a form draft, and the sending hook receives the function that
 * forgets it.
 */
import { useRef } from 'react';
import { StyleSheet, Text, type TextInput } from 'react-native';
import { FirstPlay, hasToPlayFirst } from '@/member-frame/cards/FirstPlay';
import { LockedRest } from '@/member-frame/cards/LockedRest';
import {
  availableFromInfo,
  type CashSource,
  isUnlocked,
  NEEDS_PAID_QUIZ,
  readWithdrawalInfo,
  type SubWallet,
  toSubWallets,
} from '@/member-frame/data/cash';
import { Button, Card } from '@/member-frame/kit';
import { AmountField } from '@/member-frame/kit/forms/AmountField';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync, useDebounced } from '@/member-frame/kit/useAsync';
import { LiveRegionText } from '@/platform/LiveRegion';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { number, record, text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { toAmountText } from '@/utils/typed';
import { useEstimate } from './useEstimate';
import { NO_DETAILS, problemOf, toRequest } from './withdraw/details';
import { Methods } from './withdraw/Methods';
import { useWithdrawal } from './withdraw/useWithdrawal';

/**
 * Each text goes into the middle of the button's title, so it has to read on from the amount.
 */
const DESTINATIONS = { mobile: 'to M-Pesa', paypal: 'to PayPal', bank: 'to Bank' } as const;
const MANUAL_DAYS = 5;

/** Withdraws cash from one wallet, or from all that are unlocked. */
export default function WithdrawScreen({
  params,
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>) {
  const { fmtWalletUSD, fmtWalletLocal } = useMoney();
  const info = useAsync(readWithdrawalInfo, []);
  const wallet = sourceIn(params, info.data);
  const [form, setForm, forget] = useFormDraft('withdrawal', () => ({
    typed: toAmountText(text(params.amount), 2),
    details: NO_DETAILS,
  }));
  const { typed: amountText, details } = form;
  const amountField = useRef<TextInput>(null);

  // Only a literal `true` locks the number. Any other value leaves it editable.
  const isPhoneLocked = info.data?.phone_locked === true;
  const savedPhone = text(info.data?.locked_phone) || text(info.data?.default_phone);
  // Keeps the number that the member typed, unless it is locked.
  const phone = isPhoneLocked ? savedPhone : (details.phone ?? savedPhone);
  const amount = number(amountText);
  // Until there is a figure to judge by, the amount counts as neither too high nor locked. The
  // balance then shows a dash and the button stays disabled.
  const isKnown = Boolean(info.data ?? params.walletInfo ?? params.balance);
  const isTooMuch = isKnown && amount > wallet.amount;
  const isLocked = isKnown && !isUnlocked(wallet);
  const hasToPlay = hasToPlayFirst(info.data);
  const { method } = details;
  // The fee is only loaded after the member has stopped typing.
  const stableAmount = useDebounced(amount);
  // A hook has to run on each render, so an amount that can't be withdrawn is passed as 0 instead
  // of skipping the call.
  const costs = useEstimate(isKnown && !isTooMuch && !isLocked ? stableAmount : 0, wallet.source);
  // The settled amount lags behind the field. If 5 has settled and the member now has 50 typed,
  // the costs still belong to 5, so they are held back until both agree.
  const estimate = stableAmount === amount ? costs : undefined;

  // `net` is undefined while the estimate is pending and when it failed. The button doesn't wait
  // for it.
  const sending = useWithdrawal({
    net: estimate?.net,
    forget,
    onDone: (payout) => go('withdraw-success', payout),
    onRefused: (reason) => go('earned-paywall', { reason }),
  });
  // Checks only the payout details. The amount, the lock and the paid quiz are covered by the
  // disabled button, so any other caller would have to check those first.
  const send = () => {
    const problem = problemOf(details, phone);
    if (problem) bvAlert('Error', problem);
    else void sending.run(toRequest(amount, wallet.source, phone, details));
  };

  // Later assignments win, so the order sets the priority: busy, then too much, then locked.
  // Typing 80 for a locked wallet that holds 50 shows "Insufficient balance" and not the floor.
  let buttonText = `Withdraw $${amountText || '0'} ${method ? DESTINATIONS[method] : ''} →`;
  if (isLocked)
    buttonText = wallet.needsPaidQuiz
      ? NEEDS_PAID_QUIZ
      : `${fmtWalletUSD(wallet.floor)} floor not reached`;
  if (isTooMuch) buttonText = 'Insufficient balance';
  if (sending.busy) buttonText = 'Processing...';

  // The button appears once a method is chosen. A change from `Methods` is laid over the previous
  // details, so editing one field keeps the others. A locked number is displayed in its masked
  // form if there is one, while `toRequest` still gets `phone` itself.
  return (
    <MintPage
      onBack={onBack}
      backLabel="‹ Withdraw"
      missing={
        method && !hasToPlay && !amountText && { text: 'Enter an amount.', field: amountField }
      }
      footer={
        method && (
          <Button
            title={buttonText}
            variant={isTooMuch || isLocked ? 'danger' : 'primary'}
            busy={sending.busy}
            disabled={!isKnown || hasToPlay || amount <= 0 || isTooMuch || isLocked}
            onPress={send}
          />
        )
      }
    >
      {hasToPlay && <FirstPlay info={info.data} onNavigate={go} />}
      <Card style={[styles.balance, { borderLeftColor: toneOf(wallet) }]}>
        <Text style={[styles.label, { color: toneOf(wallet) }]}>{wallet.label}</Text>
        <Text style={styles.amount}>{isKnown ? fmtWalletUSD(wallet.amount) : '—'}</Text>
        {isKnown && <Text style={styles.local}>{fmtWalletLocal(wallet.amount)}</Text>}
        {isKnown && !hasToPlay && (
          <Text style={[styles.state, { color: isLocked ? toneOf(wallet) : colors.greenVal }]}>
            {stateOf(wallet, fmtWalletUSD(wallet.floor))}
          </Text>
        )}
        {!isKnown && info.error && <TextLink title="Try again" onPress={info.reload} />}
      </Card>
      <AmountField
        ref={amountField}
        label="Amount to withdraw (USD)"
        prefix="$"
        maxDecimals={2}
        placeholder="0"
        maxLength={8}
        value={amountText}
        onChangeText={(next) => setForm({ typed: next })}
        error={isKnown ? problemWith(wallet, amount, fmtWalletUSD) : undefined}
      />
      {isKnown && amount > 0 && !isTooMuch && !isLocked && (
        <>
          <Receives amount={amount} estimate={estimate} />
          <LockedRest dollars={amount} wallets={wallet.drawnWallets} />
        </>
      )}
      <Text style={styles.to}>Withdraw to</Text>
      <Methods
        details={details}
        onChange={(changes) =>
          setForm((previous) => ({ ...previous, details: { ...previous.details, ...changes } }))
        }
        phone={phone}
        lockedPhone={isPhoneLocked ? text(info.data?.masked_phone) || phone : undefined}
        onSupport={(number) =>
          go('support-tickets', {
            title: 'Change my payout number',
            description: `My payouts go to ${number}. Please change this number.`,
            category: 'payment',
          })
        }
        days={daysIn(info.data?.manual_payout_days)}
      />
    </MintPage>
  );
}

/**
 * A count sent as text, such as "3", is not accepted and gives 5. A numeric 0 is kept.
 */
const daysIn = (value: unknown): number => (typeof value === 'number' ? value : MANUAL_DAYS);

interface Source extends Omit<SubWallet, 'key'> {
  source: CashSource | '';
  /** The wallets that a payout is taken from, in this order. */
  drawnWallets: SubWallet[];
}

/**
 * Returns the wallet to withdraw from. Uses the amounts in `params` until the server has sent the
 * current ones.
 */
function sourceIn(
  params: ScreenProps['params'],
  info: Awaited<ReturnType<typeof readWithdrawalInfo>> = {},
) {
  // The server's fields come last and replace those of the same name from the route. Fields that
  // it doesn't send keep the route's value.
  const walletInfo = { ...record(params.walletInfo), ...info };
  const wallets = toSubWallets(walletInfo);
  const wallet = wallets.find(({ key }) => key === params.wallet_source);
  // A wallet named by the route is the only one drawn from, even if it is locked. The screen then
  // shows the lock and disables the button. An unknown or missing name falls through to the
  // combined source.
  if (wallet) return { ...wallet, source: wallet.key, drawnWallets: [wallet] } as Source;
  // Locked wallets can't pay anything out.
  const drawnWallets = wallets.filter(isUnlocked);
  // A server balance of 0 still beats the one in the params, because `??` only skips null and
  // undefined.
  const amount = availableFromInfo({ ...walletInfo, balance: info.balance ?? params.balance });
  // The combined source has no floor of its own, since locked wallets were already left out one by
  // one. `stateOf` therefore calls it an instant withdrawal.
  const noLimits = { floor: 0, needsPaidQuiz: false };
  return { source: '', label: 'Wallet', amount, ...noLimits, drawnWallets } as Source;
}

/**
 * Needs no entry for each source: `toneOf` gives green to those that are absent.
 */
const TONES: { [Key in CashSource | '']?: string } = {
  task: colors.blueVal,
  plendo: colors.goldVal,
  creator: colors.goldVal,
};

const toneOf = ({ source }: Source): string => TONES[source] ?? colors.greenVal;

/**
 * The paid quiz comes first, so a wallet that needs one isn't called instant even when its floor
 * is 0. `floor` arrives already formatted, for display only.
 */
function stateOf(wallet: Source, floor: string): string {
  if (wallet.needsPaidQuiz) return NEEDS_PAID_QUIZ;
  if (wallet.floor === 0) return 'Instant withdrawal';
  return isUnlocked(wallet) ? 'Withdraw unlocked' : `${floor} floor required`;
}

/**
 * Reports too high an amount before a lock, in the same order as the button. With a balance of 4
 * and a floor of 10, typing 6 says that it exceeds the balance, while typing 3 names the floor. A
 * locked wallet gets its message even before an amount is typed.
 */
function problemWith(wallet: Source, amount: number, format: (dollars: number) => string) {
  const balance = format(wallet.amount);
  if (amount > wallet.amount) return `Exceeds balance. Max: ${balance}`;
  if (isUnlocked(wallet)) return undefined;
  if (wallet.needsPaidQuiz) return `To withdraw ${wallet.label}, play a paid quiz first.`;
  return `${wallet.label} needs ${format(wallet.floor)} to withdraw. You have ${balance}.`;
}

interface ReceivesProps {
  amount: number;
  /**
   * Has three states: undefined while loading, null when the fee couldn't be loaded, and otherwise
   * the costs.
   */
  estimate: ReturnType<typeof useEstimate>;
}

function Receives({ amount, estimate }: ReceivesProps) {
  const { fmtWalletUSD } = useMoney();
  let receivedText = '…';
  if (estimate) {
    const { net, fee, tax } = estimate;
    // Deductions of zero are left out. A net of 18.50 with a fee of 1 and a tax of 0.50 reads as
    // 18.50, after a fee of 1 and 0.50 of withholding tax. With neither, the blank part is
    // filtered out below and the net stands alone.
    const deductions = [
      fee > 0 && `a fee of ${fmtWalletUSD(fee)}`,
      tax > 0 && `${fmtWalletUSD(tax)} of withholding tax`,
    ].filter(Boolean);
    receivedText = [fmtWalletUSD(net), deductions.join(' and ')].filter(Boolean).join(', after ');
  }
  // The fee could not be loaded, but there is one.
  if (estimate === null) receivedText = `${fmtWalletUSD(amount)} minus the fee`;
  return (
    <LiveRegionText
      role="status"
      style={styles.receives}
    >{`You will receive ${receivedText}`}</LiveRegionText>
  );
}

/**
 * `balance` sets only the width of the border. Its color depends on the source, so the screen adds
 * it through `toneOf`.
 */
const styles = StyleSheet.create({
  balance: { borderLeftWidth: 4 },
  label: { fontSize: 14, fontWeight: '700' },
  amount: { marginTop: 2, fontSize: 30, fontWeight: '800', color: colors.text1 },
  local: { fontSize: 14, color: colors.text2 },
  state: { marginTop: 6, fontSize: 14, fontWeight: '600' },
  receives: { marginTop: 6, fontSize: 14, fontWeight: '600', color: colors.greenVal },
  to: { ...mintType.name, marginTop: space.lg, marginBottom: space.sm },
});
