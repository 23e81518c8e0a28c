/*
 * Loads the cash, the coins, the withdrawal info and the latest transactions side by side and lays
 * them out as the wallet page. The page waits for the cash and the withdrawal info, while the
 * other two fill in their own sections when they arrive. One `refresh` serves pulling, redeeming
 * and a paid deposit: it reloads all four and tells the parent that the balance changed. On a wide
 * page a second column appears, and the separate redeem card in the main column gives way to it.
 */
import { useRef, useState } from 'react';
import { type ScrollView, StyleSheet, Text, View } from 'react-native';
import { FirstPlay, hasToPlayFirst } from '@/member-frame/cards/FirstPlay';
import {
  availableIn,
  type Cash,
  fullestWalletIn,
  readCash,
  readTransactions,
  readWithdrawalInfo,
  toSubWallets,
} from '@/member-frame/data/cash';
import { Async, Button, Card } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { showField } from '@/member-frame/kit/forms/showField';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { afterSuccess, pullToRefresh, reloadTogether, useAsync } from '@/member-frame/kit/useAsync';
import { useCachedScroll } from '@/member-frame/kit/useCached';
import { FitText } from '@/platform/FitText';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { CHECK_CONNECTION } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import { Deposit } from './deposit/Deposit';
import { REDEEMED_DIAMONDS, readCoins, rewardsIn } from './page/counts';
import { Rewards } from './page/Rewards';
import { Redeem, SideColumn } from './page/Side';
import { SubWallets } from './page/SubWallets';
import { Transactions } from './page/Transactions';
import { WithdrawForm } from './page/WithdrawForm';

/**
 * Compared with the width from `usePageWidth`. A page of exactly 1320 already gets two columns.
 */
const TWO_COLUMNS_WIDTH = 1320;

/** Shows the member's cash and its transactions, with ways to deposit and withdraw. */
export default function WalletScreen({
  onNavigate: go,
  onBalanceChange,
}: Pick<ScreenProps, 'onNavigate' | 'onBalanceChange'>) {
  const cash = useAsync(readCash, [], { staysShown: true });
  const coins = useAsync(readCoins, [], { staysShown: true });
  const info = useAsync(readWithdrawalInfo, [], { staysShown: true });
  useCachedScroll();
  const movements = useAsync(() => readTransactions(), [], { staysShown: true });
  // Counts presses instead of holding a flag, so a second press on Deposit still changes the prop
  // that the deposit panel receives.
  const [presses, setPresses] = useState(0);
  const page = useRef<ScrollView>(null);
  // Its view sets `collapsable={false}`, because React Native may otherwise flatten a plain view
  // on Android and leave the ref without a native view to scroll to.
  const panel = useRef<View>(null);
  const isWide = usePageWidth() >= TWO_COLUMNS_WIDTH;
  const rewards = rewardsIn(coins.data, info.data);
  // A missing count becomes 0, so the comparison with `REDEEMED_DIAMONDS` below has a number to
  // work with.
  const { diamonds = 0 } = rewards;
  const hasToPlay = hasToPlayFirst(info.data);
  // The number of paid plays comes from the withdrawal info and replaces any value in the cash
  // response, even with undefined while that info is missing.
  const walletInfo = { ...cash.data?.wire, paid_plays: info.data?.paid_plays };
  // The wallets are built again from the merged fields, so that they take the paid plays into
  // account. The rest of the cash, such as `total`, passes through unchanged. Without cash this
  // stays undefined.
  const data = cash.data && { ...cash.data, wire: walletInfo, wallets: toSubWallets(walletInfo) };
  const pull = pullToRefresh(cash, coins, info, movements);
  // Any new action on this page that moves money should call this and not `pull.onRefresh`, which
  // reloads the page but leaves the parent uninformed.
  const refresh = () => {
    pull.onRefresh();
    onBalanceChange();
  };
  // The deposit panel is at the bottom of the page, so scroll to it.
  const showPanel = () => showField(panel.current ?? undefined, page.current);

  // Withdraw passes the total and the merged fields along, so the next screen has figures to show
  // before its own request returns. It also preselects the fullest wallet.
  return (
    <MintPage title="Wallet" scrollRef={page} refresh={{ ...pull, onRefresh: refresh }}>
      <Async
        // Wait for `info` too: it adds a notice above the balances, which would move them down.
        load={{
          ...reloadTogether(cash, coins, info, movements),
          data,
          loading: cash.loading || info.loading,
        }}
        loadingText="Loading wallet..."
        failure={{
          title: 'Could not load wallet',
          text: CHECK_CONNECTION,
          retryTitle: 'Try Again',
        }}
      >
        {(funds) => (
          <>
            <View style={isWide && styles.columns}>
              <View style={isWide && styles.main}>
                <Total
                  cash={funds}
                  canWithdraw={info.data !== undefined && !hasToPlay}
                  onDeposit={() => setPresses((count) => count + 1)}
                  onWithdraw={() =>
                    go('withdraw', {
                      balance: funds.total,
                      walletInfo: funds.wire,
                      wallet_source: fullestWalletIn(funds).key,
                    })
                  }
                />
                {hasToPlay && <FirstPlay info={info.data} onNavigate={go} />}
                <SubWallets wallets={funds.wallets} />
                <Rewards rewards={rewards} />
                {!isWide && diamonds >= REDEEMED_DIAMONDS && (
                  <Redeem diamonds={diamonds} onRedeemed={refresh} />
                )}
                <WithdrawForm cash={funds} hasToPlay={hasToPlay} onNavigate={go} />
                <Transactions
                  movements={movements.data}
                  hasFailed={movements.error !== undefined}
                  onRetry={movements.reload}
                  onAll={() => go('transactions')}
                />
              </View>
              {isWide && (
                <SideColumn
                  cash={funds}
                  rewards={rewards}
                  onRedeemed={refresh}
                  onFindWork={() => go('tasks')}
                />
              )}
            </View>
            <View ref={panel} collapsable={false}>
              <Deposit
                presses={presses}
                onOpen={showPanel}
                onPaid={() => afterSuccess(refresh)}
                onNavigate={go}
              />
            </View>
          </>
        )}
      </Async>
    </MintPage>
  );
}

interface TotalProps {
  cash: Cash;
  /** False while the member has to play a paid quiz first, or while that isn't known. */
  canWithdraw: boolean;
  onDeposit: () => void;
  onWithdraw: () => void;
}

/**
 * Shows the total with the two buttons, and takes the unlock amounts in the intro from the wallets
 * themselves. `canWithdraw` only controls the line with the available amount: the Withdraw button
 * stays, and the screen behind it deals with the paid quiz.
 */
function Total({ cash, canWithdraw, onDeposit, onWithdraw }: TotalProps) {
  const { fmtWalletUSD } = useMoney();
  const { total, wallets } = cash;
  // A wallet that isn't in the list gives a floor of 0, so the intro still has an amount to print.
  const floorOf = (source: string) =>
    fmtWalletUSD(wallets.find(({ key }) => key === source)?.floor ?? 0);
  // The wallets can add up to more than the total. Wallets of 12.50 against a total of 10.00 show
  // the limit below. The margin of half a cent ignores rounding noise: 0.1 + 0.2 exceeds 0.3 by a
  // tiny fraction in floating point.
  const walletsTotal = wallets.reduce((sum, { amount }) => sum + amount, 0);
  return (
    <>
      <Text style={styles.intro}>
        {`Five separate balances. Deposits and Pool Winnings withdraw instantly; Task Earnings and Brivano Savings unlock at ${floorOf('task')}, Creator Wallet at ${floorOf('creator')}.`}
      </Text>
      <Card tone="good">
        <Text style={styles.label}>TOTAL BALANCE</Text>
        <FitText size={34} style={styles.total}>
          {fmtWalletUSD(total)}
        </FitText>
        {canWithdraw && (
          <Text style={styles.available}>
            {`${fmtWalletUSD(availableIn(cash))} available to withdraw now`}
          </Text>
        )}
        <View style={styles.buttons}>
          <Button title="Deposit" icon="add" onPress={onDeposit} style={styles.button} />
          <Button
            title="Withdraw"
            variant="secondary"
            icon="arrow-up"
            onPress={onWithdraw}
            style={styles.button}
          />
        </View>
      </Card>
      {walletsTotal - total > 0.005 && (
        <Text style={styles.limit}>
          {`Withdrawals are limited to your total balance of ${fmtWalletUSD(total)}.`}
        </Text>
      )}
    </>
  );
}

/**
 * Each button asks for 130 and the gap is 10, so the two share a row from 270 upwards. In a
 * narrower card they wrap, and `flexGrow` lets each fill its own row.
 */
const styles = StyleSheet.create({
  columns: { flexDirection: 'row', gap: space.xl },
  main: { flex: 1 },
  intro: { ...mintType.body, marginBottom: space.md },
  label: { fontSize: 12, fontWeight: '700', letterSpacing: 1, color: colors.text2 },
  total: { marginTop: 2, fontWeight: '800', color: colors.text1 },
  available: { marginTop: 2, fontSize: 14, fontWeight: '600', color: colors.greenVal },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: space.md },
  button: { flexGrow: 1, flexBasis: 130 },
  limit: { marginBottom: space.md, fontSize: 13, lineHeight: 19, color: colors.goldVal },
});
