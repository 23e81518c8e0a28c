/*
 * Builds the side column from two sources: `home` supplies the news and the leaders, and `wallets`
 * supplies balances and withdrawal floors. Both may be partly missing, and the column keeps "not
 * loaded" apart from "empty" or "zero" throughout. Wallet figures are read here and handed to
 * WalletRow, which turns an amount and a floor into text and a progress bar. Navigation goes
 * through the one callback.
 */
import { StyleSheet, Text, View } from 'react-native';
import { initialsOf } from '@/member-frame/cards/Initials';
import type { OlderHome } from '@/member-frame/data/olderHome';
import { Button, Card, Progress, Section } from '@/member-frame/kit';
import { More } from '@/screens/quizPlayer/More';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { number, type Wire } from '@/utils/json';
import type { Navigate } from '@/utils/routes';

/**
 * In dollars. Used when the server's reply gives no floor.
 */
const USUAL_FLOOR = 40;
/**
 * Shared by the news and the leaders, for lists that are undefined. A list that loaded empty has
 * its own words.
 */
const NOT_LOADED = 'Could not be loaded. Pull down to try again.';
/**
 * Indexed by position in the list, not by the `rank` field. From the fourth row on the lookup is
 * undefined and the row falls back to `text2`.
 */
const RANK_COLORS = [colors.goldVal, colors.text2, colors.orange];

interface SideProps {
  home: OlderHome;
  /**
   * Raw server reply. Undefined leaves the four amounts undefined, while the floors fall back to
   * their usual value.
   */
  wallets: Wire | undefined;
  onNavigate: Navigate;
}

/** The column next to the page in a wide window. */
export function Side({ home, wallets, onNavigate: go }: SideProps) {
  const { news, leaders } = home;
  // `||` replaces a floor of 0 as well as a missing one, so a server floor of 0 becomes 40 in this
  // row and in the savings row.
  const taskFloor = number(wallets?.task_floor) || USUAL_FLOOR;
  const savingsFloor = number(wallets?.plendo_floor) || USUAL_FLOOR;
  // Passes undefined on instead of converting it, so that a row shows a dash and not a balance of
  // $0.00 before the wallets are known.
  const amountIn = (name: string) => wallets && number(wallets[name]);
  // In both lists `!list?.length` is true for undefined and for empty, and the inner condition
  // then picks the message. Keys and shown ranks fall back to the position when the id, name or
  // rank is empty or 0.
  return (
    <View style={styles.side}>
      <Section
        cards
        title="What's new"
        action={<More title="All updates →" topic="news" onPress={() => go('news-page')} />}
      >
        {news?.map(({ id, category, date, title, text }, index) => (
          <Card key={id || index} onPress={() => go('blog-detail', { articleId: id })}>
            <View style={styles.line}>
              <Text style={[styles.pill, category === 'Tasks' && styles.gold]}>{category}</Text>
              <Text style={styles.text}>{date}</Text>
            </View>
            <Text numberOfLines={1} style={styles.title}>
              {title}
            </Text>
            <Text numberOfLines={2} style={styles.text}>
              {text}
            </Text>
          </Card>
        ))}
        {!news?.length && <Text style={styles.text}>{news ? 'No updates yet.' : NOT_LOADED}</Text>}
      </Section>
      <Section
        title="Wallets"
        action={<More title="Manage" topic="wallets" onPress={() => go('wallet')} />}
      >
        <WalletRow label="My Deposits" amount={amountIn('deposit_wallet')} />
        <WalletRow label="Pool Winnings" amount={amountIn('pool_wallet')} />
        <WalletRow label="Task Earnings" amount={amountIn('task_wallet')} floor={taskFloor} />
        <WalletRow
          label="Brivano Savings"
          amount={amountIn('plendo_wallet')}
          floor={savingsFloor}
          color={colors.goldVal}
        />
      </Section>
      <Section title="Top performers" action={<Text style={styles.text}>All time</Text>}>
        {leaders?.map(({ name, rank, winRate, score }, index) => (
          <View key={name || index} style={styles.leader}>
            <Text style={[styles.title, { color: RANK_COLORS[index] ?? colors.text2 }]}>
              {rank || index + 1}
            </Text>
            <Text allowFontScaling={false} style={styles.initials}>
              {initialsOf(name) || '?'}
            </Text>
            <Text numberOfLines={1} style={[styles.title, styles.grow]}>
              {name}
            </Text>
            <Text style={styles.title}>{winRate ? `${winRate}%` : score}</Text>
          </View>
        ))}
        {!leaders?.length && (
          <Text style={styles.text}>{leaders ? 'No leaderboard data yet.' : NOT_LOADED}</Text>
        )}
      </Section>
      <Card>
        <Text style={styles.title}>Unlock Skilled work</Text>
        <Text style={styles.text}>
          Pass a 40-question assessment in any skill to earn a badge and open higher-paying tiers.
        </Text>
        <Button title="Start an assessment" onPress={() => go('badges')} style={styles.button} />
      </Card>
    </View>
  );
}

interface WalletRowProps {
  label: string;
  /** In US dollars, like the floor. Undefined until it is loaded. */
  amount: number | undefined;
  /**
   * In US dollars. Leaving it out means that the money can be withdrawn at once.
   */
  floor?: number;
  color?: string;
}

/**
 * The floor decides the note, the suffix of the amount and the meaning of the bar, so the three
 * have to agree on the `floor > 0` test.
 */
function WalletRow({ label, amount, floor = 0, color = colors.greenVal }: WalletRowProps) {
  const note = floor > 0 ? `Unlocks at $${floor.toFixed(2)}` : 'Instant withdrawal';
  // An amount of 12.5 with a floor of 40 reads "$12.50/$40". An unknown amount without a floor is
  // just "—". The same text goes into the bar's accessibility label.
  const amountText = `${amount === undefined ? '—' : `$${amount.toFixed(2)}`}${floor > 0 ? `/$${floor}` : ''}`;
  // The bar shows progress to the floor: 12.5 of 40 is 31.25 percent, and an unknown amount counts
  // as 0. Without a floor it is full whatever the amount, which also avoids dividing by zero. A
  // balance above the floor passes more than 100 to Progress.
  return (
    <View style={styles.wallet}>
      <View style={styles.line}>
        <Text style={styles.title}>{label}</Text>
        <Text style={[styles.title, { color }]}>{amountText}</Text>
      </View>
      <Progress
        pct={floor > 0 ? ((amount ?? 0) / floor) * 100 : 100}
        color={color}
        accessibilityLabel={`${label}: ${amountText}`}
      />
      <Text style={styles.text}>{note}</Text>
    </View>
  );
}

/**
 * The initials are centred vertically by a line height equal to the box height of 32, so the two
 * must change together.
 */
const styles = StyleSheet.create({
  side: { width: 340 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 10, marginBottom: 4 },
  pill: { fontSize: 12, fontWeight: '700', color: colors.greenVal },
  gold: { color: colors.goldVal },
  title: mintType.label,
  text: { fontSize: 13, lineHeight: 19, color: colors.text2 },
  grow: { flex: 1 },
  wallet: { marginBottom: space.md },
  leader: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44 },
  initials: {
    width: 32,
    height: 32,
    borderRadius: 8,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '800',
    lineHeight: 32,
    textAlign: 'center',
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
  button: { marginTop: space.md },
});
