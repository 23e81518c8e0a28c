/*
 * Lets a member choose an entry fee for one category and start a round of it, paid or free. A paid
 * round goes from a confirmation to useEntering, a free one straight to startRound, and both
 * replies end in announceRound, which decides when the parent may open the round. A round that was
 * paid for earlier but not played skips all this and is handed over as it is. The chosen fee lives
 * in the parent, so a choice comes back as a new prop.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { startRound } from '@/member-frame/data/rounds';
import { Button, Card } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { useAction } from '@/member-frame/kit/useAction';
import { NOT_PRACTICE } from '@/screens/quiz/entry/NotPracticeNotice';
import { useEntering } from '@/screens/quiz/entry/useEntering';
import { PAID_NOTE, usePaidEntry } from '@/screens/quiz/entry/usePaidEntry';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { messageOf, NoReply } from '@/utils/failure';
import { number, type Wire } from '@/utils/json';
import { diamondsForFee, jackpotFor } from '@/utils/quizPay';
import { Refused } from '@/utils/reply';
import type { Navigate } from '@/utils/routes';
import { type HubCategory, paidTiers } from './categories';
import { RULES } from './Play';

interface EntryProps {
  category: HubCategory;
  /** The chosen entry fee in US dollars, or 0 if there is no choice. */
  fee: number;
  /**
   * The parent must pass the chosen fee back in, or the choice has no effect.
   */
  onChoose: (fee: number) => void;
  /** Called when a round was started and its fee paid. */
  onStart: (round: Wire, fee: number) => void;
  /**
   * Not called while a round is being started.
   */
  onBack: () => void;
  /**
   * Opens the top-up page from here, and the ready room or support page from useEntering.
   */
  onNavigate: Navigate;
  /**
   * Called when the reply to a start reports a deducted fee and the round is not an awaited one.
   */
  onBalanceChange: () => void;
}

/** Shows what a round of a category costs and pays, and starts it. */
export function Entry(props: EntryProps) {
  const { category, fee, onChoose, onStart, onBack, onNavigate, onBalanceChange } = props;
  const { fmtShort } = useMoney();
  const { name } = category;
  // The fallback is used for the lookup, the payment and the free round alike. If one of them used
  // the bare code, a round paid for as 'general' would not be found again.
  const code = category.code || 'general';
  // Looked up by category and fee, so choosing another tier can make the paid round appear or
  // disappear.
  const paidEntry = usePaidEntry(code, fee);
  const offerTopUp = () =>
    bvAlert('Insufficient Balance', `You need ${fee} $ to play.\n\nTop up your wallet first.`, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Top Up', onPress: () => onNavigate('wallet-topup') },
    ]);

  // Goes by the reply and not by the button that was pressed. An awaited round is tested first and
  // opens only if the member agrees. A round without a deducted fee opens at once. In the last
  // case, the alert shows the amount that the server reports, while onStart receives the fee that
  // the caller passed.
  function announceRound(round: Wire, paidFee: number): void {
    const deductedFee = number(round.fee_deducted);
    const openRound = () => onStart(round, paidFee);
    if (round.is_awaited) {
      bvAlert('Play it now?', NOT_PRACTICE, [
        { text: 'Later', style: 'cancel' },
        { text: 'Play', onPress: openRound },
      ]);
    } else if (!deductedFee) openRound();
    else {
      // Comes before the alert, so the balance does not have to wait until the member closes it.
      onBalanceChange();
      // The round opens after this alert, because the first question's time starts with it.
      const ok = { text: 'OK', style: 'cancel', onPress: openRound } as const;
      bvAlert('Entry Paid!', `${fmtShort(deductedFee)} deducted from wallet. Good luck!`, [ok]);
    }
  }
  const messages = { alert: { refused: 'Cannot Start', failed: 'Error' }, failure: NOT_STARTED };
  // Sends only the category code, as a free round has no fee. This is also why announceRound gets
  // 0 below.
  const practising = useAction(() => startRound(code), {
    ...messages,
    onDone: (round) => announceRound(round, 0),
  });
  // The entry passed here is the one on the page. useEntering compares it with the one that was
  // paid for, and calls onDone only if code and fee are equal.
  const paying = useEntering({ code, name, fee }, onNavigate, {
    ...messages,
    onFailure(error) {
      // Matches 'insufficient' or 'balance' anywhere in the message, in any case. Refusals and
      // lost replies are ruled out first: after a lost reply the fee may have been taken, so an
      // offer to top up would mislead.
      const isTooLow = isBalanceTooLow(error);
      if (isTooLow) offerTopUp();
      return isTooLow;
    },
    // The fee of this page is the paid one here, because useEntering has compared them. For any
    // other entry it opens the ready room itself.
    onDone: (round) => announceRound(round, fee),
  });
  // Either action locks both buttons, the tiers and the way back. A member can't start a free
  // round during a payment, or change the fee that it is compared with.
  const busy = paying.busy || practising.busy;

  // Nothing is charged until 'Pay & Play' is pressed. The text and the payment take the fee from
  // the same render, so the member pays the amount that the alert names.
  const askToPay = () =>
    bvAlert(
      `Pay ${fmtShort(fee)}`,
      [
        `Entry fee: ${fmtShort(fee)}`,
        'Deducted from your cash wallet.',
        `10 questions, ${RULES.seconds} seconds each`,
        '',
        `💎 Win ${10 * diamondsForFee(fee)} Diamonds at 10/10`,
        `🏆 Jackpot: ${fmtShort(jackpotFor(fee))} (10/10 only)`,
      ].join('\n'),
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Pay & Play', onPress: () => paying.run({ code, name, fee }) },
      ],
    );

  const tiers = paidTiers(category);
  // With a fee of 0 there is no pay button, and the free one becomes the primary button. With a
  // fee, the pay button comes first and the free one is secondary. The free button needs a tier of
  // 0 in the category. A paid round replaces the pay button, so the same entry can't be bought
  // twice from here, and its stored reply goes to onStart without an alert or a new charge.
  return (
    // Back does nothing while the fee may be taken.
    <MintPage title="" onBack={() => busy || onBack()} backLabel="← All categories">
      <Headline
        symbol={category.emoji}
        title={name}
        text="10 questions. The timer tightens with difficulty, so answer fast and accurately — diamonds are paid per correct answer whatever your final score."
      />
      {tiers.length > 0 && <Tiers tiers={tiers} fee={fee} disabled={busy} onChoose={onChoose} />}
      {paying.lostArgs && !busy && <Notice tone="orange" text={paying.problem} />}
      {paidEntry && <Notice icon="ticket-outline" text={PAID_NOTE} />}
      {paidEntry ? (
        <Button title="Play it" onPress={() => onStart(paidEntry.sent, fee)} style={styles.start} />
      ) : (
        fee > 0 && (
          <Button
            title={busy ? 'Loading...' : `Start round · ${fmtShort(fee)}`}
            busy={busy}
            onPress={askToPay}
            style={styles.start}
          />
        )
      )}
      {category.tiers.includes(0) && (
        <Button
          title={busy ? 'Loading...' : 'Play free for Silver'}
          variant={fee > 0 ? 'secondary' : 'primary'}
          busy={busy}
          onPress={practising.run}
          style={styles.start}
        />
      )}
      <Text style={styles.note}>
        The entry is taken from My Deposits when the round starts. Silver practice rounds are always
        free.
      </Text>
      <Card>
        <Text style={styles.choose}>THIS ROUND PAYS</Text>
        {fee > 0 ? (
          <>
            <ValueRow label="Per correct" value={`${diamondsForFee(fee)} ◇`} />
            <ValueRow label="Perfect 10" value={`${10 * diamondsForFee(fee)} ◇ + jackpot`} />
            <ValueRow label="Jackpot (10/10)" value={fmtShort(jackpotFor(fee))} />
          </>
        ) : (
          <ValueRow label="Reward" value="Silver (practice)" />
        )}
      </Card>
    </MintPage>
  );
}

/**
 * Can stand below Entry, because it is read only when Entry renders, after the module has loaded.
 */
const NOT_STARTED = 'Failed to start quiz';

interface TiersProps {
  tiers: readonly number[];
  fee: number;
  disabled: boolean;
  onChoose: (fee: number) => void;
}

/**
 * Keeps no choice of its own. A tier is marked if it equals the fee exactly, so a fee of 0 marks
 * none. The amounts are also the React keys and must differ.
 */
function Tiers({ tiers, fee, disabled, onChoose }: TiersProps) {
  const { fmtShort } = useMoney();
  return (
    <>
      <Text style={styles.choose}>CHOOSE YOUR ENTRY</Text>
      <View role="radiogroup" aria-label="Entry" style={styles.tiers}>
        {tiers.map((tier) => (
          <Pressable
            key={tier}
            role="radio"
            aria-checked={tier === fee}
            disabled={disabled}
            onPress={() => onChoose(tier)}
            style={({ pressed }) => [
              styles.tier,
              tier === fee && styles.chosen,
              pressed && styles.pressed,
            ]}
          >
            <Text style={styles.cost}>{fmtShort(tier)}</Text>
            <Text style={styles.each}>{`${diamondsForFee(tier)}◇ each`}</Text>
          </Pressable>
        ))}
      </View>
    </>
  );
}

/**
 * Returns whether the member has too little money. The server sends that as an error, not as a
 * refusal.
 */
const isBalanceTooLow = (error: unknown): boolean =>
  !(error instanceof Refused || error instanceof NoReply) &&
  /insufficient|balance/i.test(messageOf(error));

/**
 * A tier takes at least 40% of the line and grows, so two fit side by side and the last of an odd
 * number fills its line.
 */
const styles = StyleSheet.create({
  choose: {
    marginBottom: space.sm,
    fontSize: 12,
    fontWeight: '800',
    letterSpacing: 1,
    color: colors.text3,
  },
  tiers: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginBottom: space.md },
  tier: {
    flexGrow: 1,
    flexBasis: '40%',
    alignItems: 'center',
    padding: space.md,
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  chosen: { borderColor: colors.green, backgroundColor: colors.greenBg },
  pressed: { opacity: 0.8 },
  cost: mintType.h2,
  each: { marginTop: 2, fontSize: 13, fontWeight: '600', color: colors.greenVal },
  start: { marginBottom: 10 },
  note: { marginBottom: space.md, fontSize: 13, lineHeight: 19, color: colors.text2 },
});
