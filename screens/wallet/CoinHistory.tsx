/*
 * Loads the latest coin transactions once the page opens and draws each as a row with an emoji, a
 * label, details and a signed amount. `readHistory` turns the reply into records, and `Movement`
 * interprets their fields one by one, with fallbacks for a type or date it can't translate.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { Async } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { amountWithCents } from '@/utils/amounts';
import { longDate } from '@/utils/dates';
import { number, records, text, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

/**
 * Sent with the request as its limit, so the subtitle counts the rows received and not the
 * member's whole history.
 */
const MAX_ROWS = 50;

/**
 * Maps a transaction's type to its emoji and label. Types may share a pair, as the first two do.
 */
const KINDS = new Map([
  ['earn_play', ['🎮', 'Quiz Earned']],
  ['earn_quiz', ['🎮', 'Quiz Earned']],
  ['earn_gift', ['🎁', 'Free Play']],
  ['earn_task', ['📋', 'Task Earned']],
  ['earn_clip', ['🎬', 'Clip Earned']],
  ['earn_referral', ['👥', 'Referral']],
  ['earn_streak', ['🔥', 'Streak Bonus']],
  ['earn_daily', ['📅', 'Daily Reward']],
  ['earn_signup', ['🎉', 'Signup Bonus']],
  ['guest_play', ['👤', 'Guest Play']],
  ['spend', ['💸', 'Spent']],
  ['redeem_catalog', ['🛒', 'Shop Redeem']],
  ['redeem_cash', ['💎', 'Diamond Redeem']],
  ['spend_application', ['📝', 'Application']],
]);

/**
 * An unusable reply has to throw here: the page then shows an error and drops its subtitle,
 * instead of claiming 0 transactions.
 */
async function readHistory(): Promise<Wire[]> {
  const reply: Wire = requireReply(await api.getCoinTransactions(MAX_ROWS));
  return records(reply.transactions);
}

/** Lists the latest transactions in the member's diamonds. */
export default function CoinHistoryScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const history = useAsync(readHistory, [], { staysShown: true });
  return (
    <MintPage
      title="Coin History"
      subtitle={history.error ? undefined : `${history.data?.length ?? 0} transactions`}
      onBack={onBack}
      refresh={pullToRefresh(history)}
    >
      <Async
        load={history}
        empty={{
          emoji: '🪙',
          title: 'No transactions yet',
          hint: 'Play quizzes to earn Diamonds!',
        }}
      >
        {(rows) => rows.map((data, index) => <Movement key={text(data.id) || index} data={data} />)}
      </Async>
    </MintPage>
  );
}

function Movement({ data }: { data: Wire }) {
  const type = text(data.type);
  // A type missing from the map is shown under its own raw name with a coin, and an empty one as
  // 'Transaction', so new types still get a row.
  const [emoji = '', label = ''] = KINDS.get(type) ?? ['🪙', type || 'Transaction'];
  const amount = number(data.amount);
  const coinName = data.is_silver ? 'Silver' : 'Earned';
  // If the date can't be formatted, its raw text is shown. Promo takes precedence over silver.
  const facts = `${longDate(data.date) || text(data.date)} · ${data.is_promo ? 'Promo' : coinName}`;
  // Zero counts as a gain: it gets the plus and, below, the green color. Nothing is put before a
  // negative amount here.
  const amountText = `${amount >= 0 ? '+' : ''}${amountWithCents(amount)}`;
  // Empty parts are dropped, so a transaction without a description doesn't start with a blank
  // line.
  const description = [text(data.description), facts].filter(Boolean).join('\n');
  return (
    <ListRow
      emoji={emoji}
      title={label}
      text={description}
      right={
        <Text style={[styles.amount, { color: amount >= 0 ? colors.greenVal : colors.red }]}>
          {amountText}
        </Text>
      }
    />
  );
}

const styles = StyleSheet.create({ amount: { fontSize: 15, fontWeight: '800' } });
