/*
 * Builds the wallet's side column: redeeming diamonds, what diamonds are used for, the silver
 * balance, and how much is missing to unlock Task Earnings. The balances come in as props, so
 * after a redemption the column reports to its parent through `onRedeemed` instead of changing a
 * count itself. `Redeem` holds the one action that moves money. It asks for confirmation, runs the
 * request, and supplies a way to look for the redemption in the member's coin movements.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import type { Cash } from '@/member-frame/data/cash';
import { readCoinMovements } from '@/member-frame/data/coinShop';
import { Button, Card } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { countOrDash, formatCount, useMoney } from '@/utils/currency';
import { text } from '@/utils/json';
import { type Reply, requireSuccess } from '@/utils/reply';
import { REDEEMED_DIAMONDS, type RewardCounts } from './counts';

interface SideColumnProps {
  cash: Cash;
  rewards: RewardCounts;
  onRedeemed: () => void;
  onFindWork: () => void;
}

/** The second column, shown only on wide screens. */
export function SideColumn({ cash, rewards, onRedeemed, onFindWork }: SideColumnProps) {
  const { fmtWalletUSD } = useMoney();
  const taskWallet = cash.wallets.find(({ key }) => key === 'task');
  // A floor of 40 and a balance of 12 leave 28 to go. A balance above the floor gives 0 instead of
  // a negative amount, and so does a missing task wallet.
  const missingUsd = Math.max(0, (taskWallet?.floor ?? 0) - (taskWallet?.amount ?? 0));
  // An unknown diamond count is treated as 0, which keeps the redeem buttons disabled. Silver has
  // no action attached, so its unknown count can be shown as unknown.
  return (
    <View style={styles.side}>
      <Redeem diamonds={rewards.diamonds ?? 0} onRedeemed={onRedeemed} />
      <Card>
        <Text style={styles.title}>Where diamonds go</Text>
        {USES.map(([label, value, color]) => (
          <ValueRow key={label} label={label} value={value} color={color} />
        ))}
      </Card>
      <Card>
        <Text style={styles.title}>{`○ Silver  ${countOrDash(rewards.silver)}`}</Text>
        <Text style={styles.text}>
          Practice currency from free rounds. 1,000 Silver buys one free test. It never converts to
          cash.
        </Text>
      </Card>
      <Card>
        <Text style={styles.title}>Unlock Task Earnings</Text>
        <Text style={styles.text}>
          {`${fmtWalletUSD(missingUsd)} to go. Approved task payments count toward the floor -- test earnings do not.`}
        </Text>
        <Button title="Find paid work" variant="secondary" onPress={onFindWork} />
      </Card>
    </View>
  );
}

/**
 * These are fixed texts for display, not the rules by which diamonds are credited or taken. The
 * label doubles as the React key, so it must be unique.
 */
const USES = [
  ['Correct answer, $0.50 entry', '+1', colors.blueVal],
  ['Correct answer, $2.00 entry', '+4', colors.blueVal],
  ['Microtask unlock, once', '-20', colors.red],
  ['Applying, per day after', '-2', colors.red],
  ['Redemption', '1,000 = $10', colors.greenVal],
] as const;

interface RedeemProps {
  diamonds: number;
  onRedeemed: () => void;
}

/**
 * Shows the diamond balance and offers to redeem a fixed number of diamonds, with two buttons that
 * do the same thing.
 */
export function Redeem({ diamonds, onRedeemed }: RedeemProps) {
  // With 1,000 needed, 640 diamonds leave 360 to go. Anything above the requirement gives 0, which
  // is what enables the buttons.
  const shortfall = Math.max(0, REDEEMED_DIAMONDS - diamonds);
  // The request itself takes no amount. The amount given to `run` serves `describe` and `match`,
  // so it has to equal what the redemption really takes.
  const redeeming = useAction(
    async (_amount: number): Promise<Reply> => requireSuccess(await api.redeemDiamonds()),
    {
      alert: 'Failed',
      failure: 'Redemption failed',
      once: {
        name: 'diamonds for cash',
        describe: (amount) => [`your redemption of ${formatCount(amount)} diamonds`, 'completed'],
        list: readCoinMovements,
        // A redemption is recorded as a negative movement, so 1,000 diamonds are matched by an
        // entry of -1,000. Both the type and the amount must fit, or another coin movement could
        // pass for this one. Undefined means that no such entry was found.
        match: (newEntries, amount) =>
          newEntries.some(({ type, amount: moved }) => type === 'redeem_cash' && moved === -amount)
            ? { success: true }
            : undefined,
        // The server may give the transaction another type.
        mayMiss: true,
      },
      // The reply may come without a message, in which case the fixed text is shown. The parent is
      // told afterwards, so that it can bring the balance up to date.
      onDone: ({ message }) => {
        bvAlert('Success', text(message) || 'Diamonds redeemed!');
        onRedeemed();
      },
    },
  );
  // Pressing a button just opens this question. The redemption starts from the “Redeem” choice,
  // and “Cancel” has no handler, so it changes nothing.
  const askToRedeem = () =>
    bvAlert(
      'Redeem Diamonds',
      'Redeem 1,000 diamonds for $10.00?\n\nThis will be added to your Deposits wallet.',
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Redeem', onPress: () => redeeming.run(REDEEMED_DIAMONDS) },
      ],
    );
  // Both buttons share these props, so they are disabled and busy together and one can't be used
  // while the other's request is running.
  const buttonProps = { disabled: shortfall > 0, busy: redeeming.busy, onPress: askToRedeem };
  return (
    <Card>
      <Text style={styles.ring}>{formatCount(diamonds)}</Text>
      <Text style={styles.title}>Diamonds</Text>
      <Text
        style={styles.text}
      >{`1,000 redeem for $10.00. You are ${formatCount(shortfall)} short.`}</Text>
      <View style={styles.row}>
        <Text style={styles.gem}>💎</Text>
        <View style={styles.words}>
          <Text style={styles.rate}>1,000 💎 = $10.00</Text>
          <Text style={styles.text}>
            {shortfall > 0 ? `${formatCount(shortfall)} more needed` : 'You have enough to redeem!'}
          </Text>
        </View>
        <Button title="Redeem" variant="secondary" {...buttonProps} />
      </View>
      <Button title="Redeem at 1,000 💎" {...buttonProps} />
    </Card>
  );
}

const styles = StyleSheet.create({
  side: { width: 380 },
  title: { marginBottom: 4, fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, marginBottom: space.sm },
  ring: {
    alignSelf: 'flex-start',
    minWidth: 76,
    marginBottom: space.sm,
    padding: space.md,
    borderWidth: 4,
    borderColor: colors.blueVal,
    borderRadius: 40,
    fontSize: 18,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, marginVertical: space.sm },
  gem: { fontSize: 22 },
  words: { flex: 1 },
  rate: { fontSize: 14, fontWeight: '700', color: colors.text1 },
});
