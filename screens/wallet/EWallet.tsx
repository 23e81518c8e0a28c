/*
 * Draws the wallet page from four loads: withdrawal info, coin counts, the latest transactions and
 * a 30-day cash flow. The page joins them for its loading state, its retry and its
 * pull-to-refresh, then hands the withdrawal info to the body, which takes the balance, the
 * eligibility and the masked phone from it. Coins and cash flow are read separately through
 * `.data`, so their sections must cope with a missing reply. The section components get plain
 * values and callbacks, and navigation stays in the screen. Signs and colours are worked out here,
 * while the currency text comes from `useMoney`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import {
  readTransactions,
  readWithdrawalInfo,
  type WalletTransaction,
} from '@/member-frame/data/cash';
import { Async, Button, Card, Section, SeeAll } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import {
  type AsyncState,
  pullToRefresh,
  reloadTogether,
  useAsync,
} from '@/member-frame/kit/useAsync';
import { useCachedScroll } from '@/member-frame/kit/useCached';
import { FitText } from '@/platform/FitText';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { formatWhole, useMoney } from '@/utils/currency';
import { shortDate } from '@/utils/dates';
import { CHECK_CONNECTION } from '@/utils/failure';
import { number, records, text, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { KindTile } from './history/KindTile';
import { kindOf } from './history/kinds';
import { readCoins } from './page/counts';
import { DottedRow } from './page/DottedRow';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * One reply feeds two sections: its totals go to `Summary` and its `daily` rows go to `Days`.
 * `requireReply` stands between the call and the page, so the sections receive a `Wire` and not
 * the raw answer.
 */
const readFlow = async (): Promise<Wire> => requireReply(await api.getCashFlowPeriod('30d'));

/** Shows the member's balances, a summary of the last 30 days, and the latest transactions. */
export default function EWalletScreen({ onNavigate: go, onBack }: Props) {
  // This reply becomes `data` in the page body. It is also passed on whole as `walletInfo` when
  // the member goes to withdraw, so that page gets the same figures as shown here.
  const info = useAsync(readWithdrawalInfo, [], { staysShown: true });
  const coins = useAsync(readCoins, [], { staysShown: true });
  // Asks for five rows only, as the full list has its own page behind `onAll`. `Recent` gets the
  // whole load state, not just the rows, because it shows its own empty message.
  const recent = useAsync(() => readTransactions(5), [], { staysShown: true });
  // Both sections drawn from this reply are left out while `flow.data` is missing, and the rest of
  // the page is still drawn.
  const flow = useAsync(readFlow, [], { staysShown: true });
  useCachedScroll();
  return (
    <MintPage title="E-Wallet" onBack={onBack} refresh={pullToRefresh(info, coins, recent, flow)}>
      <Async
        load={reloadTogether(info, coins, recent, flow)}
        loadingText="Loading e-wallet..."
        failure={{
          title: 'Could not load wallet',
          text: CHECK_CONNECTION,
          retryTitle: 'Try Again',
        }}
      >
        {(data) => (
          <>
            <Total
              balance={number(data.balance)}
              onTopup={() => go('topup')}
              onWithdraw={() => go('withdraw', { balance: number(data.balance), walletInfo: data })}
            />
            <Counts coins={coins.data} />
            {flow.data && <Summary flow={flow.data} />}
            {flow.data && <Days days={records(flow.data.daily)} />}
            <Withdrawals info={data} />
            <Recent
              recent={recent}
              onAll={() => go('transactions')}
              onOpen={({ wire }) => go('transaction-detail', { tx: wire })}
            />
          </>
        )}
      </Async>
    </MintPage>
  );
}

interface TotalProps {
  balance: number;
  onTopup: () => void;
  onWithdraw: () => void;
}

/**
 * The buttons call back without arguments. The screen adds the balance and the wallet info to the
 * withdraw route itself, which keeps this card free of route details.
 */
function Total({ balance, onTopup, onWithdraw }: TotalProps) {
  const { fmtWalletUSD } = useMoney();
  return (
    <View style={styles.total}>
      <Text style={styles.onGreen}>Total Balance</Text>
      <FitText size={36} style={styles.balance}>
        {fmtWalletUSD(balance)}
      </FitText>
      <View style={styles.buttons}>
        <Button title="↓ Top Up" variant="secondary" onPress={onTopup} style={styles.grow} />
        <Button title="↑ Withdraw" variant="secondary" onPress={onWithdraw} style={styles.grow} />
      </View>
    </View>
  );
}

function Counts({ coins }: { coins: Wire | undefined }) {
  // A dash stands for counts that have not been loaded, so that they can't be mistaken for a real
  // balance of zero. The names passed in are keys of the reply and must match it exactly.
  const countOf = (name: string) => (coins ? formatWhole(number(coins[name])) : '—');
  return (
    <Card>
      <DottedRow label="Diamonds 💎" value={countOf('balance_earned')} color={colors.goldVal} />
      <DottedRow label="Gold 🥇" value={countOf('balance_promo')} color={colors.purple} />
      <DottedRow label="Total Coins" value={countOf('balance')} color={colors.text1} />
    </Card>
  );
}

function Summary({ flow }: { flow: Wire }) {
  const { fmtWalletUSD } = useMoney();
  // The names are keys of the cash flow reply, read in pairs below to keep the four totals
  // together.
  const amountOf = (name: string) => number(flow[name]);
  const [deposits, withdrawals] = [amountOf('deposits'), amountOf('withdrawals')];
  const [earnings, spending] = [amountOf('earnings'), amountOf('spending')];
  // With no total above zero the section disappears, heading included. The check comes after
  // `useMoney` because React needs the same hooks in the same order on every render.
  if (Math.max(deposits, withdrawals, earnings, spending) <= 0) return null;
  // Deposits of 50 and earnings of 20, less withdrawals of 30 and spending of 10, give a net of
  // 30. Spending has no figure of its own and shows up only through this sum.
  const net = deposits + earnings - withdrawals - spending;
  // Puts the sign in front of the currency symbol by formatting the absolute value. The
  // withdrawals figure passes a negated total, so 30 is shown with a minus. A total of 0 becomes
  // -0 there, which is neither above nor below zero and gets no sign.
  const withSign = (dollars: number) =>
    `${dollars > 0 ? '+' : dollars < 0 ? '-' : ''}${fmtWalletUSD(Math.abs(dollars))}`;
  return (
    <Section title="30-Day Summary" cards>
      <View style={styles.figures}>
        <Figure label="Deposits" value={withSign(deposits)} color={colors.greenVal} />
        <Figure label="Withdrawals" value={withSign(-withdrawals)} color={colors.red} />
      </View>
      <View style={styles.figures}>
        <Figure label="Earnings" value={withSign(earnings)} color={colors.goldVal} />
        <Figure
          label="Net Flow"
          value={net < 0 ? fmtWalletUSD(-net) : withSign(net)}
          color={net >= 0 ? colors.greenVal : colors.red}
        />
      </View>
    </Section>
  );
}

/**
 * In pixels. The tallest bar must leave room for the day's name inside the fixed height of 100 in
 * `styles.day`, so raise both together. The minimum keeps a day with no earnings visible as a
 * stub.
 */
const [MAX_BAR_HEIGHT, MIN_BAR_HEIGHT] = [80, 4];

/**
 * Shows the last seven days. The height of each bar is relative to the largest amount in the reply.
 */
function Days({ days }: { days: Wire[] }) {
  const { fmtWalletUSD } = useMoney();
  if (days.length === 0) return null;
  // Amounts of 5, -10 and 0 give a maximum of 10 and heights of 40, 80 and 4. Absolute values let
  // a loss have a full bar, told apart by its colour. The floor of 1 avoids dividing by zero when
  // each amount is 0, and keeps days worth only cents from filling the chart.
  const max = Math.max(1, ...days.map(({ amount }) => Math.abs(number(amount))));
  return (
    <Section title="7-Day Earnings" cards>
      <Card style={styles.chart}>
        {days.slice(-7).map((row, index) => {
          // The sign decides the colour of the bar and the minus in the spoken label. The height
          // uses the absolute amount, since a bar can't have a negative one.
          const amount = number(row.amount);
          const day = text(row.day);
          return (
            <View
              // biome-ignore lint/suspicious/noArrayIndexKey: the days stay in their places
              key={index}
              accessible
              aria-label={`${day}: ${amount < 0 ? '-' : ''}${fmtWalletUSD(Math.abs(amount))}`}
              style={styles.day}
            >
              <View
                style={[
                  styles.bar,
                  {
                    height: Math.max(MIN_BAR_HEIGHT, (Math.abs(amount) / max) * MAX_BAR_HEIGHT),
                    backgroundColor: amount >= 0 ? colors.green : colors.red,
                  },
                ]}
              />
              <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.small}>
                {day}
              </Text>
            </View>
          );
        })}
      </Card>
    </Section>
  );
}

function Withdrawals({ info }: { info: Wire }) {
  // Strictly `true`: a missing field, or a text such as "true", counts as not eligible and shows
  // the hint about playing a quiz.
  const canWithdraw = info.can_withdraw === true;
  // An empty text removes the whole row. Otherwise "(Locked)" is joined to the number with a
  // space, and `filter(Boolean)` drops it without leaving a trailing space when the phone isn't
  // locked.
  const phone = text(info.masked_phone);
  return (
    <Section title="Withdrawal Info" cards>
      <Card>
        <ValueRow
          label="Status"
          value={canWithdraw ? 'Eligible' : 'Play 1 paid quiz first'}
          color={canWithdraw ? colors.greenVal : colors.goldVal}
        />
        <ValueRow label="Paid Plays" value={number(info.paid_plays)} />
        {phone !== '' && (
          <ValueRow
            label="Mobile Money"
            value={[phone, info.phone_locked && '(Locked)'].filter(Boolean).join(' ')}
          />
        )}
      </Card>
    </Section>
  );
}

interface RecentProps {
  recent: AsyncState<WalletTransaction[]>;
  onAll: () => void;
  onOpen: (movement: WalletTransaction) => void;
}

/**
 * Rows are keyed by `movement.id`, so ids must differ within the list. `onOpen` gets the whole
 * transaction, because the screen passes its `wire` on to the detail page.
 */
function Recent({ recent, onAll, onOpen }: RecentProps) {
  return (
    <Section
      title="Recent Transactions"
      action={<SeeAll listName="transactions" onPress={onAll} />}
      cards
    >
      <Card>
        <Async load={recent} empty={{ emoji: '📋', title: 'No transactions yet' }}>
          {(rows) =>
            rows.map((movement) => (
              <Movement key={movement.id} movement={movement} onPress={() => onOpen(movement)} />
            ))
          }
        </Async>
      </Card>
    </Section>
  );
}

function Movement({ movement, onPress }: { movement: WalletTransaction; onPress: () => void }) {
  const { fmtWalletUSD } = useMoney();
  const { title, amount, at } = movement;
  // The sign of the amount is the only source for the tile, the colour and the plus or minus. Zero
  // counts as incoming: it gets the deposit tile and a plus.
  const isIncoming = amount >= 0;
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <KindTile kind={kindOf(isIncoming ? 'deposit' : 'withdrawal')} />
      <View style={styles.grow}>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        {at !== undefined && <Text style={styles.small}>{shortDate(at)}</Text>}
      </View>
      <Text style={[styles.amount, { color: isIncoming ? colors.greenVal : colors.red }]}>
        {`${isIncoming ? '+' : '-'}${fmtWalletUSD(Math.abs(amount))}`}
      </Text>
    </Pressable>
  );
}

/**
 * `grow` sets `minWidth: 0` so that a long title can shrink and be cut to one line instead of
 * pushing the amount out of the row.
 */
const styles = StyleSheet.create({
  total: {
    marginBottom: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.btnBg,
  },
  onGreen: { fontSize: 14, color: colors.btnInk },
  balance: { fontWeight: '800', color: colors.btnInk },
  buttons: { flexDirection: 'row', gap: space.sm, marginTop: space.md },
  grow: { flex: 1, minWidth: 0 },
  figures: { flexDirection: 'row', gap: space.sm, marginBottom: space.sm },
  chart: { flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'space-between' },
  day: { flex: 1, height: 100, alignItems: 'center', justifyContent: 'flex-end' },
  bar: { width: 20, borderRadius: 6 },
  small: { marginTop: 2, fontSize: 12, color: colors.text2 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56, paddingVertical: 8 },
  pressed: { opacity: 0.75 },
  title: { fontSize: 15, fontWeight: '600', color: colors.text1 },
  amount: { fontSize: 15, fontWeight: '800' },
});
