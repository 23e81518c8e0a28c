/*
 * Draws the member's diamond wallet from six loads. The outer Async hands the balance down as
 * `wallet`, and the sections that need the rate, the transfer policy, the redemptions or the quiz
 * stats wait in an Async of their own, so a slow one doesn't hold back the rest. Retrying the
 * outer Async goes through `reloadTogether`, which is given the six loads. Taps leave through `go`
 * with a route name, and the transfer sections also depend on a build flag.
 */
import { StyleSheet } from 'react-native';
import { diamondRepository } from '@/member-frame/data/diamonds';
import { quizRepository } from '@/member-frame/data/quizzes';
import { readWallet } from '@/member-frame/data/useV1Diamonds';
import { Async, Button, Screen } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { SectionHead } from '@/member-frame/kit/SectionHead';
import { pullToRefresh, reloadTogether, useAsync } from '@/member-frame/kit/useAsync';
import { V1_TRANSFERS_ENABLED } from '@/theme/flags';
import { space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { Buckets } from './wallet/Buckets';
import { Earning } from './wallet/Earning';
import { Hero } from './wallet/Hero';
import { IncomingNotice } from './wallet/IncomingNotice';
import { QuickTiles } from './wallet/QuickTiles';
import { Recent } from './wallet/Recent';
import { Rules } from './wallet/Rules';
import { Worth } from './wallet/Worth';

type WalletProps = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** Shows the member's diamonds, and how to earn and spend them. Each part loads separately. */
export default function V1Wallet({ onNavigate: go, onBack }: WalletProps) {
  const balance = useAsync(readWallet, []);
  const rate = useAsync(diamondRepository.rate, []);
  const redemptions = useAsync(diamondRepository.redemptions, []);
  // Has no Async of its own below. While `data` is undefined, whether pending or failed, Buckets
  // gets the sum that `spentDiamondsIn` makes from the redemptions instead.
  const totals = useAsync(diamondRepository.redemptionTotals, []);
  const stats = useAsync(quizRepository.stats, []);
  const policy = useAsync(diamondRepository.transferPolicy, []);
  // A failed policy load counts as 0 whatever `data` holds, and so does a policy that hasn't
  // arrived. The notice needs a count above 0, so it stays hidden in both cases.
  const incomingCount = policy.error ? 0 : (policy.data?.pendingIncoming ?? 0);

  // `refreshing` must stay after the spread: there it replaces a value of the same name from
  // `pullToRefresh`, so the spinner follows the balance and doesn't wait for the redemptions or
  // the policy.
  return (
    <Screen
      title="My diamonds"
      sub="Earn rewards. Save at local businesses."
      onBack={onBack}
      refresh={{
        ...pullToRefresh(balance, redemptions, policy),
        refreshing: balance.refreshing,
      }}
    >
      <Async load={reloadTogether(balance, rate, redemptions, totals, stats, policy)}>
        {(wallet) => (
          <>
            <Hero wallet={wallet} rate={rate} go={go} />
            {V1_TRANSFERS_ENABLED && incomingCount > 0 && (
              <IncomingNotice count={incomingCount} onPress={() => go('community-transfers')} />
            )}
            <Buckets
              wallet={wallet}
              diamondsSpent={totals.data?.diamondsSpent ?? spentDiamondsIn(redemptions.data)}
            />
            <Button
              title="Diamonds earned and spent"
              variant="secondary"
              onPress={() => go('coin-history')}
              style={styles.history}
            />
            <Notice
              icon="information-circle-outline"
              text="Diamonds pay for discounts at participating Bazelo merchants — and you can send earned diamonds to another member."
            />
            {V1_TRANSFERS_ENABLED && (
              <Async load={policy}>{(rules) => <Rules policy={rules} go={go} />}</Async>
            )}
            <SectionHead title="What would you like to do?" />
            <QuickTiles go={go} />
            <SectionHead title="What a diamond is worth" />
            <Async load={rate}>{(latest) => <Worth rate={latest} />}</Async>
            <SectionHead title="Recent redemptions" onSeeAll={() => go('community-history')} />
            <Async load={redemptions}>{(list) => <Recent redemptions={list} go={go} />}</Async>
            <Async load={stats}>
              {(latest) => <Earning stats={latest} onPlay={() => go('community-quizzes')} />}
            </Async>
          </>
        )}
      </Async>
    </Screen>
  );
}

type Redemptions = Awaited<ReturnType<typeof diamondRepository.redemptions>>;

/** Used until the server's total has loaded. */
function spentDiamondsIn(redemptions: Redemptions | undefined): number | undefined {
  // Reversed redemptions don't count: confirmed 15, reversed 20 and confirmed 10 give 25. An empty
  // list gives 0, but a list that hasn't loaded gives undefined, because `?.` skips the whole
  // chain. Buckets can thus tell "nothing spent" from "not known yet".
  return redemptions
    ?.filter(({ state }) => state === 'confirmed')
    .reduce((sum, { diamondsSpent }) => sum + diamondsSpent, 0);
}

const styles = StyleSheet.create({
  history: { marginBottom: space.md },
});
