import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { diamondsAtStep, jackpotFor } from '../../../member-frame/data/quizEconomy';
import { findStarted, startRound } from '../../../member-frame/data/rounds';
import { Button, Card } from '../../../member-frame/kit';
import { ValueRow } from '../../../member-frame/kit/ListRow';
import { Headline } from '../../../member-frame/kit/older/Headline';
import { Page } from '../../../member-frame/kit/older/Page';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import { figures } from '../../../services/figures';
import { colors } from '../../../theme/colors';
import { radius, space } from '../../../theme/tokens';
import { useMoney } from '../../../utils/currency';
import { messageOf, Unanswered } from '../../../utils/failure';
import { number, records, type Wire } from '../../../utils/json';
import { Refused } from '../../../utils/reply';
import type { Navigate } from '../../../utils/routes';
import { MAY_BE_OPEN, useEntry } from '../entry/useEntry';
import { type HubCategory, paidTiers } from './categories';

interface EntryProps {
  category: HubCategory;
  /** The entry fee that is chosen, in US dollars; 0 while there is none to choose. */
  fee: number;
  onChoose: (fee: number) => void;
  /** A round has begun, and its fee is paid. */
  onStart: (sent: Wire, fee: number) => void;
  onBack: () => void;
  onNavigate: Navigate;
  onBalanceChange: () => void;
}

/** What the entry to a category costs and pays. */
export function Entry({ category, fee, onChoose, onBack, ...starting }: EntryProps) {
  const { fmtShort } = useMoney();
  // Once a fee may be taken, the only way leads into the round.
  const [busy, setBusy] = useState(false);
  const start = { ...starting, busy, onBusy: setBusy };
  const tiers = paidTiers(category);
  return (
    <Page onBack={() => busy || onBack()} backLabel="← All categories">
      <Headline
        sign={category.emoji}
        title={category.name}
        text="10 questions. The timer tightens with difficulty, so answer fast and accurately — diamonds are paid per correct answer whatever your final score."
      />
      {tiers.length > 0 && (
        <>
          <Text style={styles.choose}>CHOOSE YOUR ENTRY</Text>
          <View role="radiogroup" aria-label="Entry" style={styles.tiers}>
            {tiers.map((tier) => (
              <Pressable
                key={tier}
                role="radio"
                aria-checked={tier === fee}
                disabled={busy}
                onPress={() => onChoose(tier)}
                style={({ pressed }) => [
                  styles.tier,
                  tier === fee && styles.chosen,
                  pressed && styles.pressed,
                ]}
              >
                <Text style={styles.cost}>{fmtShort(tier)}</Text>
                <Text style={styles.each}>{`${diamondsAtStep(tier)}◇ each`}</Text>
              </Pressable>
            ))}
          </View>
        </>
      )}
      {/* A start whose answer was lost is looked for before the same one is sent again. */}
      {fee > 0 && (
        <Start key={`${category.code} ${fee}`} code={category.code} fee={fee} {...start} />
      )}
      {category.tiers.includes(0) && (
        <Start code={category.code} fee={0} isSecond={fee > 0} {...start} />
      )}
      <Text style={styles.note}>
        The entry is taken from My Deposits when the round starts. Silver practice rounds are always
        free.
      </Text>
      <Card>
        <Text style={styles.choose}>THIS ROUND PAYS</Text>
        {fee > 0 ? (
          <>
            <ValueRow label="Per correct" value={`${diamondsAtStep(fee)} ◇`} />
            <ValueRow label="Perfect 10" value={`${10 * diamondsAtStep(fee)} ◇ + jackpot`} />
            <ValueRow label="Jackpot (10/10)" value={fmtShort(jackpotFor(fee))} />
          </>
        ) : (
          <ValueRow label="Reward" value="Silver (practice)" />
        )}
      </Card>
    </Page>
  );
}

const NO_QUESTIONS = 'No questions available for this category/tier. Try a different one.';
const TOO_LITTLE = { tooLittle: true };

interface StartProps extends Pick<EntryProps, 'onStart' | 'onNavigate' | 'onBalanceChange'> {
  code: string;
  fee: number;
  /** Another way to start stands above it. */
  isSecond?: boolean;
  /** This start or another one is running. */
  busy: boolean;
  onBusy: (busy: boolean) => void;
}

function Start({ code, fee, isSecond, busy, onBusy, onStart, ...leading }: StartProps) {
  const { onNavigate, onBalanceChange } = leading;
  const { fmtShort } = useMoney();
  const entry = useEntry(code || 'general', fee);
  const [earlier, setEarlier] = useState<number>();

  const starting = useAction(
    async (category: string, due: number, _before: number | undefined): Promise<Wire> => {
      try {
        return withQuestions(await startRound(category, due));
      } catch (error) {
        if (!isTooLittle(error)) throw error;
        return TOO_LITTLE;
      }
    },
    {
      alert: { refused: 'Cannot Start', failed: 'Error' },
      failure: 'Failed to start quiz',
      find: findStarted,
      done(sent) {
        if (sent === TOO_LITTLE) offerTopUp();
        else begin(sent);
      },
    },
  );

  function begin(sent: Wire) {
    const taken = number(sent.fee_deducted);
    // The round that was paid for before: nothing was taken now.
    const isSame = earlier !== undefined && earlier === sent.attempt_id;
    if (!fee || !taken || isSame) {
      onStart(sent, fee);
      return;
    }
    onBalanceChange();
    // The first question's time runs from the moment in which it can be read.
    const play = { text: 'OK', style: 'cancel', onPress: () => onStart(sent, fee) } as const;
    bvAlert('Entry Paid!', `${fmtShort(taken)} deducted from wallet. Good luck!`, [play]);
  }

  const offerTopUp = () =>
    bvAlert('Insufficient Balance', `You need ${fee} $ to play.\n\nTop up your wallet first.`, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Top Up', onPress: () => onNavigate('wallet-topup') },
    ]);

  async function start() {
    onBusy(true);
    setEarlier(entry);
    await starting.run(code || 'general', fee, figures.get().deposits);
    onBusy(false);
  }

  const confirm = () =>
    bvAlert(
      `Pay ${fmtShort(fee)}`,
      [
        `Entry fee: ${fmtShort(fee)}`,
        'Deducted from your cash wallet.',
        '',
        `💎 Win ${10 * diamondsAtStep(fee)} Diamonds at 10/10`,
        `🏆 Jackpot: ${fmtShort(jackpotFor(fee))} (10/10 only)`,
        ...(entry === undefined ? [] : ['', MAY_BE_OPEN]),
      ].join('\n'),
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Pay & Play', onPress: start },
      ],
    );

  const title = fee > 0 ? `Start round · ${fmtShort(fee)}` : 'Play free for Silver';
  return (
    <Button
      title={starting.busy ? 'Loading...' : title}
      variant={isSecond ? 'secondary' : 'primary'}
      busy={starting.busy}
      disabled={busy && !starting.busy}
      onPress={fee > 0 ? confirm : start}
      style={styles.start}
    />
  );
}

function withQuestions(sent: Wire): Wire {
  if (records(sent.questions).length === 0) throw new Refused('', NO_QUESTIONS);
  return sent;
}

/** The server tells of it by a failed call; a plain refusal is shown in its own words. */
const isTooLittle = (error: unknown): boolean =>
  !(error instanceof Refused || error instanceof Unanswered) &&
  /insufficient|balance/i.test(messageOf(error));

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
  cost: { fontSize: 18, fontWeight: '800', color: colors.text1 },
  each: { marginTop: 2, fontSize: 13, fontWeight: '600', color: colors.greenVal },
  start: { marginBottom: 10 },
  note: { marginBottom: space.md, fontSize: 13, lineHeight: 19, color: colors.text2 },
});
