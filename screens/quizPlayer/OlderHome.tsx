/*
 * Renders the older home page from two sources: the home data, with its dashboard, and the balance
 * service. assetsOf merges them into one set of amounts and tells whether those amounts mean
 * anything. The page waits for both sources, then greets the member and passes the data on to the
 * sections, with a side column on wide pages. Pulling down refreshes both sources together.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type OlderHome, readOlderHome } from '@/member-frame/data/olderHome';
import { Heading, LoadingState, Section } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { type AsyncState, useAsync } from '@/member-frame/kit/useAsync';
import { type Balance, useBalance } from '@/services/balance';
import { colors } from '@/theme/colors';
import { bp, space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { Contest } from './home/Contest';
import { Competitions, Friends, QuickLinks } from './home/Links';
import { OpenTasks } from './home/OpenTasks';
import { ProfileCard } from './home/ProfileCard';
import { Side } from './home/Side';

/**
 * The amount of silver that one test uses up when the greeting counts the tests left.
 */
const SILVER_PER_TEST = 1_000;

/** Returns the member's cash and coins, from the balance or else from the dashboard. */
function assetsOf(
  { dashboard }: OlderHome,
  { cash, diamonds, silver, hasLoadedCash, hasLoadedCoins }: Balance,
) {
  // Falls back with || and not ??, so a 0 in the balance also gives way to the dashboard's amount.
  // The cash is undefined while neither source has loaded, which keeps unknown apart from 0.
  // Silver is rounded down to whole tests: 2,500 gives 2.
  return {
    cash: hasLoadedCash || dashboard ? cash || dashboard?.cash || 0 : undefined,
    /** False until the balance or the dashboard is loaded. Until then, the zeros mean nothing. */
    isKnown: hasLoadedCoins || dashboard !== undefined,
    diamonds: diamonds || dashboard?.diamonds || 0,
    testCount: Math.floor((silver || dashboard?.silver || 0) / SILVER_PER_TEST),
  };
}

/** The older home of the quiz games. */
export default function OlderHomeScreen({ onNavigate: go }: Pick<ScreenProps, 'onNavigate'>) {
  // Hands the data loaded so far to the next read. The function looks at home when it runs, so it
  // must not run before this statement has finished; on the first read there is no data.
  const home: AsyncState<OlderHome> = useAsync(() => readOlderHome(home.data), []);
  const balance = useBalance();
  const { fmtDiamondWorth } = useMoney();
  // A width of exactly bp.tablet still counts as narrow here, as the comparison is strict.
  const isWide = usePageWidth() > bp.tablet;
  const { data } = home;
  // Waits for the balance as well, so the greeting doesn't first say that the balance is unknown
  // and then change. Once past this check, data is present, though its dashboard may still be
  // undefined.
  if (!data || balance.loading) {
    return (
      <MintPage centred>
        <LoadingState />
      </MintPage>
    );
  }
  const { dashboard, completeness } = data;
  // Must follow the check above: with the balance still loading, the amounts could be zeros that
  // mean nothing.
  const { cash, diamonds, testCount, isKnown } = assetsOf(data, balance);
  // Left empty at 0 diamonds, so the sentence ends after the count instead of naming a worth of
  // nothing.
  const worth = diamonds > 0 ? ` — worth ${fmtDiamondWorth(diamonds)} at a Bazelo merchant` : '';
  // Both have to be refreshed, because the amounts on the page are mixed from the two. The spinner
  // follows the home data alone, and the promise of the balance is deliberately not waited for.
  const onRefresh = () => {
    home.refresh();
    void balance.refresh();
  };
  // Without a dashboard the page still renders: the figures show a dash and the greeting says
  // "there". The figures use ??, so a streak of 0 is shown as 0, while the name uses ||, so an
  // empty name also becomes "there".
  return (
    <MintPage refresh={{ refreshing: home.refreshing, onRefresh }}>
      <View style={isWide && styles.columns}>
        <View style={isWide && styles.main}>
          <Heading level={1} style={styles.title}>
            {`Welcome back, ${dashboard?.name.split(' ')[0] || 'there'}`}
          </Heading>
          <Text style={styles.line}>
            {isKnown
              ? `You have ${pluralize(testCount, 'Silver test')} left and ${pluralize(diamonds, 'diamond')}${worth}.`
              : 'Your balance could not be loaded. Pull down to try again.'}
          </Text>
          {completeness && completeness.percent < 100 && (
            <ProfileCard completeness={completeness} onPress={() => go('onboarding-skill-level')} />
          )}
          <Contest onNavigate={go} />
          <View style={styles.figures}>
            <Figure
              label="Tests taken"
              value={dashboard?.playedCount ?? '—'}
              note="total"
              color={colors.greenVal}
            />
            <Figure
              label="Accuracy"
              value={dashboard ? `${dashboard.winRate.toFixed(1)}%` : '—'}
              note="win rate"
              color={colors.greenVal}
            />
            <Figure
              label="Diamonds"
              value={isKnown ? diamonds : '—'}
              note="earned total"
              color={colors.goldVal}
            />
            <Figure
              label="Day streak"
              value={dashboard?.streak ?? '—'}
              note="current run"
              color={colors.orange}
            />
          </View>
          <Section title="Jump back in">
            <QuickLinks streak={dashboard?.streak} cash={cash} onNavigate={go} />
          </Section>
          <Competitions onNavigate={go} />
          <Friends onNavigate={go} />
          <OpenTasks openTasks={data.openTasks} onNavigate={go} />
        </View>
        {isWide && <Side home={data} wallets={balance.wallets} onNavigate={go} />}
      </View>
    </MintPage>
  );
}

/**
 * The main column takes the space beside the side column, and its minWidth of 0 lets it become
 * narrower than its content instead of overflowing.
 */
const styles = StyleSheet.create({
  columns: { flexDirection: 'row', gap: space.xl },
  main: { flex: 1, minWidth: 0 },
  title: { fontSize: 25, fontWeight: '800', color: colors.text1 },
  line: {
    marginTop: 6,
    marginBottom: space.lg,
    fontSize: 15,
    lineHeight: 22,
    color: colors.text2,
  },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginBottom: space.xl },
});
