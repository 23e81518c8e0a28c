/*
 * Draws one pool as a card and decides what its single button does. The pool's state picks the
 * colours, and together with the member's own booking it picks the action. Joining takes several
 * steps: the pool is read again for its current price, a payment is handed to the caller to
 * confirm, and only confirming it joins. A success opens the pool page.
 */
import { useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import {
  entryFeeText,
  joinPool,
  poolEntryOnce,
  type QuizPool,
  readPricedPool,
} from '@/member-frame/data/pools';
import { Button, Card, Progress, Row } from '@/member-frame/kit';
import { offerTopUpIfShort } from '@/member-frame/kit/payment/offerTopUp';
import { StatusPill, type Tone } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { joinedTextOf, type PoolState, sizeTextOf, stateOf } from './pool';
import type { ViewProps } from './views';

/**
 * Being a Record over the states, this fails to compile when a state is added without a tone. The
 * same holds for the bar colours.
 */
const TONES: Record<PoolState, Tone> = { Filling: 'good', Starting: 'warn', Finished: 'quiet' };

const BAR_COLORS: Record<PoolState, string> = {
  Filling: colors.green,
  Starting: colors.gold,
  Finished: colors.text3,
};

interface PoolRowProps extends Pick<ViewProps, 'onPay' | 'onNavigate'> {
  pool: QuizPool;
  /** Shown next to the name. */
  chip: string;
  /**
   * Formatted by the caller, so that different lists can stress different facts about the same
   * pool.
   */
  line: string;
  /** Shown below the prize. */
  caption: string;
  /** Shows below the bar how many have joined, if `line` doesn't say so. */
  hasFillText?: boolean;
}

/** A pool, and what the member can do with it now. */
export function PoolRow({ pool, chip, line, caption, hasFillText, ...handlers }: PoolRowProps) {
  const { fmtWalletUSD } = useMoney();
  const { name, cap, players, prize, fee, isJoined } = pool;
  // Colours, the "You are in" text and the button all depend on this one function, so they agree
  // on the state.
  const state = stateOf(pool);
  const [title, onPress, busy] = usePoolAction(pool, handlers);
  // The bar guards against a cap of 0, which would otherwise divide by zero; 3 players of 12 give
  // 25. Its accessibility label is left out when the fill text is visible, because a screen reader
  // would then hear the same words twice.
  return (
    <Card tone={isJoined ? 'good' : undefined}>
      <Row style={styles.head}>
        <View style={styles.words}>
          <Text style={styles.name}>{name || 'Pool'}</Text>
          <StatusPill dot={false} tone={TONES[state]} label={chip} />
        </View>
        <View style={styles.end}>
          <Text style={styles.prize}>{fmtWalletUSD(prize)}</Text>
          <Text style={styles.line}>{caption}</Text>
        </View>
      </Row>
      <Text style={[styles.line, styles.closing]}>{line}</Text>
      <Progress
        pct={cap > 0 ? (players / cap) * 100 : 0}
        color={BAR_COLORS[state]}
        accessibilityLabel={hasFillText ? undefined : joinedTextOf(pool)}
      />
      {hasFillText && <Text style={styles.fill}>{joinedTextOf(pool)}</Text>}
      {isJoined && state !== 'Finished' && (
        <Text style={styles.joined}>
          You are in.{' '}
          <Text style={styles.strong}>
            {`${fee === undefined ? 'Your entry' : fmtWalletUSD(fee)} moved out of My Deposits.`}
          </Text>{' '}
          The round starts when the pool fills or the timer runs out. Be on time: a push may not
          reach you.
        </Text>
      )}
      <Button
        title={title}
        accessibilityLabel={`${title}: ${name || 'Pool'}`}
        variant={state === 'Finished' ? 'secondary' : 'primary'}
        disabled={!onPress}
        busy={busy}
        onPress={onPress}
        style={styles.button}
      />
    </Card>
  );
}

type Handlers = Pick<ViewProps, 'onPay' | 'onNavigate'>;

/** Returns the text of the button, what it does (if anything), and whether it is busy. */
function usePoolAction(
  pool: QuizPool,
  { onPay, onNavigate: go }: Handlers,
): [string, (() => void)?, boolean?] {
  const { fmtWalletUSD } = useMoney();
  const { id, fee, isJoined } = pool;
  const openPool = () => go('pool-play', { poolId: id, entryFee: fee });
  /** The price on the sheet. It can be newer than the one in the row. */
  const sheetPrice = useRef(0);
  // The price is read from the ref when the join runs. A plain variable would belong to a single
  // render, while the sheet may call this much later.
  const joining = useAction((poolId: number) => joinPool(poolId, sheetPrice.current), {
    alert: 'Could not join',
    failure: 'Could not join this pool',
    once: { ...poolEntryOnce(pool), awayButton: 'See the pool' },
    // Uses the price from the sheet, the amount the member tried to pay, and not the older one in
    // the row.
    onFailure: (error) => offerTopUpIfShort(error, sheetPrice.current, go),
    onDone: openPool,
  });
  // The type demands a fee, so a pool without a price can't reach the sheet.
  const showPayment = (latest: QuizPool & { fee: number }) => {
    // Must be set before the sheet opens. If the row says $0.80 but the fresh price is $1.00, the
    // sheet shows $1.00 and the join sends 1 as well.
    sheetPrice.current = latest.fee;
    // One text serves both the "Entry" line and the button, so the two can't name different
    // prices.
    const entry = entryFeeText(latest, fmtWalletUSD);
    // Opening the sheet takes no money; that waits for its pay function.
    onPay({
      title: `Join ${latest.name || 'Pool'}`,
      lines: [
        { label: 'Pool', value: latest.name || 'Pool' },
        { label: 'Entry', value: entry },
        ...(latest.startTime ? [{ label: 'Starts', value: latest.startTime }] : []),
        { label: 'Taskers', value: sizeTextOf(latest) },
        { label: 'Joined so far', value: joinedTextOf(latest) },
        { label: 'Prize pool', value: fmtWalletUSD(latest.prize) },
        { label: 'Top three take', value: '50% · 30% · 20%' },
      ],
      note: 'The entry leaves My Deposits as soon as you join, and the round starts when the pool fills or the timer runs out. Answer nothing once it starts and the entry is forfeited.',
      button: `Pay ${entry} and join`,
      // Returns the promise because the sheet stays busy until it settles and then closes. A
      // rejection would leave the sheet stuck in its busy state.
      pay: () => joining.run(id),
    });
  };
  // The early-bird price may have ended since the list was loaded, so load the pool again first.
  const checkingPrice = useAction(() => readPricedPool(id), {
    alert: 'Could not join',
    onDone: showPayment,
  });

  // The order of these checks matters. A finished pool comes first, so members who joined see the
  // result and not their booking.
  const state = stateOf(pool);
  if (state === 'Finished') return ['See result', () => go('pool-results', { poolId: id })];
  // "Locked" comes without a handler, and a missing handler is what disables the button.
  if (state === 'Starting') return isJoined ? ['Play Now', openPool] : ['Locked'];
  // Members can cancel their booking on that page.
  if (isJoined) return ['See your booking', () => go('pools')];
  // Reads the pool's own state field, not the derived one above. Only members who haven't joined
  // get this far.
  if (pool.state === 'upcoming') return ['Opens Soon'];
  // Without a known fee the button offers a retry, and pressing it reads the price again like a
  // normal join.
  const joinTitle = fee === undefined ? 'Try again' : `Join ${fmtWalletUSD(fee)}`;
  // Busy during either step, the price check or the join, so the button shows progress throughout.
  return [joinTitle, () => void checkingPrice.run(), checkingPrice.busy || joining.busy];
}

const styles = StyleSheet.create({
  head: { alignItems: 'flex-start', gap: space.sm },
  words: { flex: 1, minWidth: 0, gap: 6 },
  name: mintType.name,
  end: { alignItems: 'flex-end' },
  prize: { fontSize: 20, fontWeight: '800', color: colors.greenVal },
  line: mintType.small,
  closing: { marginVertical: space.sm },
  fill: { marginTop: 4, fontSize: 12, color: colors.text3 },
  joined: { marginTop: space.sm, fontSize: 13, lineHeight: 19, color: colors.text1 },
  strong: { fontWeight: '700' },
  button: { marginTop: space.md },
});
