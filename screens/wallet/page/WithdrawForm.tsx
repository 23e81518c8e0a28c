/*
 * Lets the member pick a wallet and an amount, shows the estimated fee, tax and payout, and then
 * opens the withdrawal page with that choice. No money moves here. The selected source and amount
 * are the form's state, and the limit, the lock and the help text follow from them and from `cash`
 * on each render. The same choice feeds `useEstimate`, whose result fills the summary card.
 * `Source` draws one wallet as a radio button and reports a press back to the form.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { FIRST_PLAY } from '@/member-frame/cards/FirstPlay';
import {
  type Cash,
  type CashSource,
  isUnlocked,
  NEEDS_PAID_QUIZ,
  type SubWallet,
} from '@/member-frame/data/cash';
import { Button, Card, Chip, Section } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { useEstimate } from '@/screens/wallet/useEstimate';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';
import { TWO_ABREAST_WIDTH } from './SubWallets';

/**
 * These amounts are offered whatever the balance is. One that is too high can still be selected,
 * and the help text then says why it won't work.
 */
const AMOUNTS = [5, 10, 20];

interface WithdrawFormProps {
  cash: Cash;
  /** The member has to play a paid quiz before they can withdraw. */
  hasToPlay: boolean;
  onNavigate: Navigate;
}

/** Lets the member choose what to withdraw, and opens the page that does it. */
export function WithdrawForm({ cash, hasToPlay, onNavigate: go }: WithdrawFormProps) {
  const { fmtWalletUSD } = useMoney();
  // The form starts with deposits, so `cash.wallets` must contain that wallet from the first
  // render.
  const [source, setSource] = useState<CashSource>('deposit');
  // The amount survives a change of wallet. Moving to a wallet with 12 while 20 is selected makes
  // the withdrawal unavailable until a lower amount is chosen.
  const [amount, setAmount] = useState(20);
  const estimate = useEstimate(amount, source);
  // The cast removes undefined from the type but checks nothing at run time. Without a wallet for
  // the selected source, the next line would throw.
  const selectedWallet = cash.wallets.find(({ key }) => key === source) as SubWallet;
  // Both limits apply: a wallet with 30 and a total of 25 allow 25.
  const max = Math.min(selectedWallet.amount, cash.total);
  const isOpen = isUnlocked(selectedWallet);
  // Any one of these blocks the button. It also replaces the payout with a dash, so the card
  // doesn't promise money that can't be withdrawn.
  const isUnavailable = hasToPlay || !isOpen || amount > max;
  // Undefined means that the estimate is still on its way. Any other empty result shows a dash,
  // because no figure is coming.
  const placeholder = estimate === undefined ? '…' : '—';

  // If any wallet still waits for a paid quiz, Pool Winnings is left out of the suggestion, so the
  // member isn't sent from one locked wallet to another.
  const poolWaits = cash.wallets.some(({ needsPaidQuiz }) => needsPaidQuiz);
  const alternatives = poolWaits ? 'Deposits' : 'Deposits or Pool Winnings';
  let help = 'Paid out to your verified account. Identity is checked once, on your first payout.';
  // The first reason that applies wins, so the order matters. A quiz or a lock comes before the
  // amount, because lowering the amount wouldn't help with either. If 50 is the floor, 10 the
  // balance and 20 the choice, the text is about the lock.
  if (selectedWallet.needsPaidQuiz) {
    help = `To withdraw ${selectedWallet.label}, play a paid quiz first.`;
  } else if (hasToPlay) {
    help = FIRST_PLAY;
  } else if (!isOpen) {
    help = `${selectedWallet.label} is locked until it reaches ${fmtWalletUSD(selectedWallet.floor)}. Choose ${alternatives} instead.`;
  } else if (amount > max) {
    help = `That is more than ${selectedWallet.label} holds (${fmtWalletUSD(max)}). Lower the amount.`;
  }

  // A limit of 12 adds a “Max” chip after 5, 10 and 20, while a limit of 20 adds none and a limit
  // of 0 is filtered out. The tax row appears when the estimate has a tax above 0. The withdrawal
  // page receives the total and the wallet data as the server sent them, together with the
  // selected source and amount.
  return (
    <Section title="Withdraw">
      <Text style={styles.text}>
        Payouts go to the verified name on your account. You can withdraw from a locked wallet once
        it reaches the amount shown.
      </Text>
      <Text style={styles.label}>FROM</Text>
      <View role="radiogroup" aria-label="From" style={styles.sources}>
        {cash.wallets.map((wallet) => (
          <Source
            key={wallet.key}
            wallet={wallet}
            isSelected={wallet.key === source}
            onPress={() => setSource(wallet.key)}
          />
        ))}
      </View>
      <Text style={styles.label}>AMOUNT</Text>
      <View style={styles.chips}>
        {/* A `Set`, because the full balance can be equal to one of the fixed amounts. */}
        {[...new Set([...AMOUNTS, max])]
          .filter((one) => one > 0)
          .map((sum) => (
            <Chip
              key={sum}
              label={AMOUNTS.includes(sum) ? fmtWalletUSD(sum) : 'Max'}
              selected={sum === amount}
              onPress={() => setAmount(sum)}
            />
          ))}
      </View>
      <Card>
        <ValueRow label="Amount" value={fmtWalletUSD(amount)} />
        <ValueRow
          label="Withdrawal fee"
          value={estimate ? fmtWalletUSD(estimate.fee) : placeholder}
          color={colors.greenVal}
        />
        {estimate && estimate.tax > 0 && (
          <ValueRow label="Withholding tax" value={fmtWalletUSD(estimate.tax)} />
        )}
        <ValueRow
          strong
          label="You receive"
          value={isUnavailable ? '—' : estimate ? fmtWalletUSD(estimate.net) : placeholder}
          color={isUnavailable ? colors.text3 : colors.greenVal}
        />
      </Card>
      <Button
        title={isUnavailable ? 'Withdrawal unavailable' : `Withdraw ${fmtWalletUSD(amount)}`}
        disabled={isUnavailable}
        onPress={() =>
          go('withdraw', {
            balance: cash.total,
            walletInfo: cash.wire,
            wallet_source: source,
            amount,
          })
        }
      />
      <Text style={[styles.text, styles.help]}>{help}</Text>
      <Text style={[styles.label, styles.ruled]}>PAYOUT METHOD</Text>
      <View style={styles.methods}>
        <Text style={styles.method}>🏦 Bank</Text>
        <Text style={styles.method}>📱 M-Pesa</Text>
        <Text style={styles.method}>💳 PayPal</Text>
      </View>
    </Section>
  );
}

interface SourceProps {
  wallet: SubWallet;
  isSelected: boolean;
  onPress: () => void;
}

/**
 * Draws one wallet as a radio button. A locked wallet is faint but can still be selected, which is
 * how the member gets to read why it is locked.
 */
function Source({ wallet, isSelected, onPress }: SourceProps) {
  const { fmtWalletUSD } = useMoney();
  const isWide = usePageWidth() >= TWO_ABREAST_WIDTH;
  const { label, amount, floor, needsPaidQuiz } = wallet;
  const isOpen = isUnlocked(wallet);
  const lockedText = needsPaidQuiz ? NEEDS_PAID_QUIZ : `Locked until ${fmtWalletUSD(floor)}`;
  // Gives the same three outcomes as the wallet cards: the reason for the lock, “Instant” without
  // a floor, or “Unlocked” once the floor has been reached.
  const stateText = !isOpen ? lockedText : floor === 0 ? 'Instant' : 'Unlocked';
  // The wallet's name, amount and state are joined into one label, so a screen reader announces
  // the whole choice along with whether it is selected.
  return (
    <Pressable
      role="radio"
      aria-checked={isSelected}
      aria-label={`${label}, ${fmtWalletUSD(amount)}, ${stateText}`}
      onPress={onPress}
      style={({ pressed }) => [
        styles.source,
        isWide && styles.half,
        isSelected && styles.chosen,
        pressed && styles.pressed,
      ]}
    >
      <View style={styles.words}>
        <Text style={[styles.name, !isOpen && styles.faint]}>{label}</Text>
        <Text style={styles.state}>{stateText}</Text>
      </View>
      <Text style={[styles.name, !isOpen && styles.faint]}>{fmtWalletUSD(amount)}</Text>
    </Pressable>
  );
}

/**
 * `half` repeats the 48% of the wallet cards, which leaves room for the gap between two choices.
 * `chosen` replaces the border and background set by `source`, so it has to come later in the
 * style list.
 */
const styles = StyleSheet.create({
  text: mintType.body,
  help: { marginTop: space.sm },
  label: {
    marginTop: space.md,
    marginBottom: 6,
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 1,
    color: colors.text2,
  },
  sources: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  source: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    width: '100%',
    minHeight: 56,
    paddingHorizontal: space.md,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.sm,
    backgroundColor: colors.bg1,
  },
  half: { width: '48%', flexGrow: 1 },
  chosen: { borderColor: colors.green, backgroundColor: colors.greenBg },
  pressed: { opacity: 0.8 },
  words: { flex: 1 },
  name: mintType.label,
  faint: { color: colors.text3 },
  state: { fontSize: 13, color: colors.text2 },
  chips: { flexDirection: 'row', flexWrap: 'wrap' },
  ruled: { paddingTop: space.md, borderTopWidth: 1, borderTopColor: colors.borderLight },
  methods: { flexDirection: 'row', flexWrap: 'wrap', gap: space.md },
  method: { fontSize: 14, fontWeight: '600', color: colors.text1 },
});
