/*
 * Shows the state of the coin economy: alerts first, then circulation, coins minted and burned,
 * payout ratio, redemptions and the faucet to sink ratio. Everything comes from a single reply,
 * whose groups are unpacked with record and formatted by the helpers from figures. It only
 * displays, with no requests or state of its own.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, EmptyState, Row } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';
import { number, record, records, text } from '@/utils/json';
import type { Reply } from '@/utils/reply';
import {
  countOrNone,
  FiguresHeading,
  MetricRow,
  NONE,
  orNone,
  percent,
  Stats,
  verdictColor,
} from './figures';

export function CoinsTab({ coins }: { coins: Reply | null | undefined }) {
  // Past this point coins exists, but its groups may still be missing. Hence each group goes
  // through record before its fields are read.
  if (!coins) return <EmptyState title="No coin data available" />;
  const circulation = record(coins.circulation);
  const { value_rtp_pct, avg_coins_per_play, total_plays } = record(coins.rtp);
  const redemptions = record(coins.redemptions);
  const { faucet_sink_ratio } = coins;
  // Kept as text because it may be a placeholder instead of a figure. Only a real figure gets the
  // "x": '2.5' is shown as '2.5x', while 'N/A' and NONE stay as they are.
  const ratioText = orNone(faucet_sink_ratio);
  // Only the level 'danger' makes an alert red; any other level, or none, is shown as a warning.
  // The limits are inclusive: a payout of exactly 100 and a ratio of exactly 5 still get the good
  // verdict. A ratio of 4 therefore has the same colour as one of 2, although the caption calls
  // only values below 3 healthy.
  return (
    <>
      {records(coins.alerts).map(({ level, msg }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two alerts may say the same
        <Card key={index} tone={level === 'danger' ? 'bad' : 'warn'}>
          <Text style={[styles.alert, level === 'danger' && styles.danger]}>{text(msg)}</Text>
        </Card>
      ))}
      <Stats
        title="Circulation"
        stats={[
          ['Total', countOrNone(circulation.total_balance)],
          ['Earned', countOrNone(circulation.total_earned)],
          ['Promo', countOrNone(circulation.total_promo)],
          ['Active Wallets', orNone(circulation.active_wallets)],
          ['Total Wallets', orNone(circulation.total_wallets)],
        ]}
      />
      <Row style={styles.sides}>
        <Flow title="Faucet (minted)" color={colors.greenVal} figures={coins.faucet} />
        <Flow title="Sink (burned)" color={colors.red} figures={coins.sink} />
      </Row>
      <Stats
        title="Coin Payout Ratio"
        stats={[
          ['Value Payout %', percent(value_rtp_pct), verdictColor(number(value_rtp_pct) <= 100)],
          ['Avg Coins/Play', orNone(avg_coins_per_play)],
          ['Total Plays', orNone(total_plays)],
        ]}
      />
      <Card>
        <FiguresHeading title="Redemptions (lifetime)" />
        <MetricRow label="Catalog" value={redemptions.catalog} />
        <MetricRow label="Cash" value={redemptions.cash} />
        <MetricRow label="Voucher" value={redemptions.voucher} />
        <MetricRow label="Expired" value={redemptions.expired} />
      </Card>
      <Card>
        <FiguresHeading title="Faucet/Sink Ratio (7d)" />
        <Text style={[styles.ratio, { color: verdictColor(number(faucet_sink_ratio) <= 5) }]}>
          {ratioText === 'N/A' || ratioText === NONE ? ratioText : `${ratioText}x`}
        </Text>
        <Text style={styles.caption}>{'Target: <3x healthy, >5x needs sinks'}</Text>
      </Card>
    </>
  );
}

/**
 * Takes the figures as unknown and unpacks them itself, so the caller can pass a group straight
 * from the reply, even a missing one. The server's week and month appear as 7 and 30 days.
 */
function Flow({ title, color, figures }: { title: string; color: string; figures: unknown }) {
  const { today, week, month, lifetime } = record(figures);
  return (
    <Card style={styles.side}>
      <View>
        <FiguresHeading title={title} color={color} />
        <MetricRow label="Today" value={today} />
        <MetricRow label="7 days" value={week} />
        <MetricRow label="30 days" value={month} />
        <MetricRow label="Lifetime" value={lifetime} />
      </View>
    </Card>
  );
}

/**
 * The two flow cards stand side by side once the row is at least 310 wide (150 + 10 + 150) and
 * wrap below each other when it is narrower. They drop their own bottom margin because the row
 * already supplies one.
 */
const styles = StyleSheet.create({
  alert: { fontSize: 14, lineHeight: 20, color: colors.goldVal },
  danger: { color: colors.red },
  sides: { flexWrap: 'wrap', alignItems: 'stretch', gap: 10, marginBottom: 18 },
  side: { flexGrow: 1, flexBasis: 150, marginBottom: 0 },
  ratio: { fontSize: 32, fontWeight: '800' },
  caption: { ...mintType.small, marginTop: 2 },
});
