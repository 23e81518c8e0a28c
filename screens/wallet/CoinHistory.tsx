import { StyleSheet, Text, View } from 'react-native';
import { api } from '../../api/backend';
import { Async } from '../../member-frame/kit';
import { Page } from '../../member-frame/kit/older/Page';
import { pulling, useAsync } from '../../member-frame/kit/useAsync';
import { colors } from '../../theme/colors';
import { fmt2 } from '../../utils/amounts';
import { longDate } from '../../utils/dates';
import { number, records, text, type Wire } from '../../utils/json';
import { answered } from '../../utils/reply';
import type { ScreenProps } from '../../utils/routes';

const MOST = 50;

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

async function readHistory(): Promise<Wire[]> {
  const reply: Wire = answered(await api.getCoinTransactions(MOST));
  return records(reply.transactions);
}

/** The latest movements of the member's diamonds. */
export default function CoinHistoryScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const history = useAsync(readHistory, [], { keeps: true });
  return (
    <Page
      title="Coin History"
      line={history.error ? undefined : `${history.data?.length ?? 0} transactions`}
      onBack={onBack}
      refresh={pulling(history)}
    >
      <Async
        state={history}
        empty={{
          emoji: '🪙',
          title: 'No transactions yet',
          hint: 'Play quizzes to earn Diamonds!',
        }}
      >
        {(rows) => rows.map((sent, place) => <Movement key={text(sent.id) || place} sent={sent} />)}
      </Async>
    </Page>
  );
}

function Movement({ sent }: { sent: Wire }) {
  const type = text(sent.type);
  const [emoji = '', label = ''] = KINDS.get(type) ?? ['🪙', type || 'Transaction'];
  const amount = number(sent.amount);
  const kept = sent.is_silver ? 'Silver' : 'Earned';
  const facts = `${longDate(sent.date) || text(sent.date)} · ${sent.is_promo ? 'Promo' : kept}`;
  return (
    <View accessible style={styles.row}>
      <Text aria-hidden allowFontScaling={false} style={styles.sign}>
        {emoji}
      </Text>
      <View style={styles.words}>
        <Text style={styles.title}>{label}</Text>
        <Text numberOfLines={1} style={styles.small}>
          {text(sent.description)}
        </Text>
        <Text style={styles.small}>{facts}</Text>
      </View>
      <Text style={[styles.amount, { color: amount >= 0 ? colors.greenVal : colors.red }]}>
        {`${amount >= 0 ? '+' : ''}${fmt2(amount)}`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  sign: {
    width: 42,
    height: 42,
    overflow: 'hidden',
    borderRadius: 12,
    fontSize: 20,
    lineHeight: 42,
    textAlign: 'center',
    backgroundColor: colors.bg3,
  },
  words: { flex: 1, minWidth: 0 },
  title: { fontSize: 15, fontWeight: '700', color: colors.text1 },
  small: { marginTop: 2, fontSize: 13, color: colors.text2 },
  amount: { fontSize: 15, fontWeight: '800' },
});
