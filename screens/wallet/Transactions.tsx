/*
 * Lists the member's transactions page by page, with a filter that the server applies and a search
 * that looks only through the rows already loaded. Pressing a row stores its transaction in state,
 * which opens the receipt modal, and closing the modal clears it. The balances above the list come
 * from a shared hook and not from the rows, so neither the filter nor the search changes them.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { readTransactions, type WalletTransaction } from '@/member-frame/data/cash';
import { Gem } from '@/member-frame/kit/Gem';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { usePages } from '@/member-frame/kit/usePages';
import { FitText } from '@/platform/FitText';
import { useBalance } from '@/services/balance';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { formatWhole, useMoney } from '@/utils/currency';
import { firstPresent, number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { KindTile } from './history/KindTile';
import { kindOf, shortDateOf, statusOf } from './history/kinds';
import { ReceiptModal } from './history/ReceiptModal';

export { default as TransactionDetail } from './TransactionDetail';

/**
 * Serves both as the limit of a request and as the measure of a full page, so the two uses have to
 * share one value.
 */
const PAGE_SIZE = 20;

/** The filters. The keys are the server's names for them. */
const TX_FILTERS = [
  { key: 'all', label: 'All' },
  { key: 'deposit', label: 'Deposits' },
  { key: 'withdraw', label: 'Withdrawals' },
  { key: 'earned', label: 'Earnings' },
  { key: 'spent', label: 'Spending' },
] as const;

/**
 * Derived from the list above, so a new filter extends this type without a second edit.
 */
type Filter = (typeof TX_FILTERS)[number]['key'];

/**
 * Expects a `query` that is already trimmed and in lower case. Only the status is lowered here:
 * "pend" finds a status of "PENDING". A missing status is read as blank text instead of the word
 * "undefined", which a search could otherwise hit.
 */
const isMatch = ({ searchText, wire }: WalletTransaction, query: string) =>
  searchText.includes(query) ||
  String(wire.status ?? '')
    .toLowerCase()
    .includes(query);

/** Lists all transactions in the member's cash, one page at a time. */
export default function TransactionsScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const [filter, setFilter] = useState<Filter>('all');
  const [search, setSearch] = useState('');
  // Holds the whole transaction, not its id, so the receipt opens without another request.
  const [openMovement, setOpenMovement] = useState<WalletTransaction>();
  // The request reads `filter`, so it has to be in the dependencies. Without it, the list could
  // keep rows that were loaded for the previous filter.
  const pages = usePages(
    'cash movements',
    async ({ offset }) => {
      const rows = await readTransactions(PAGE_SIZE, offset, filter);
      // A full page is taken as a sign of more: 20 rows give true, 13 give false. If the total is
      // an exact multiple such as 40, one extra request comes back with no rows and ends the list.
      return { rows, hasMore: rows.length === PAGE_SIZE };
    },
    [filter],
  );
  const query = search.trim().toLowerCase();
  // Stays undefined until the first page has arrived, which differs from an empty array. A blank
  // query keeps each row.
  const rows = pages.data?.rows.filter((one) => !query || isMatch(one, query));
  // In lower case because it stands inside a sentence: `deposit` leads to "No deposits found."
  const label = TX_FILTERS.find(({ key }) => key === filter)?.label.toLowerCase();
  // The empty state checks the rows from before the search. A search without hits therefore says
  // that nothing matches, and doesn't claim that the member has no transactions.
  return (
    <MintPage
      title="Transactions"
      subtitle="Track every earning, payment and diamond movement."
      onBack={onBack}
      scroll={false}
    >
      <List
        load={pages}
        rows={rows}
        keyOf={({ id }) => id}
        // A search may leave too few rows to scroll. The list would then load page after page.
        morePages={{ ...pages.morePages, byHand: query !== '' }}
        header={<Balances />}
        search={{ value: search, onChange: setSearch, placeholder: 'Search loaded transactions' }}
        filters={{ value: filter, options: TX_FILTERS, onChange: setFilter }}
        empty={
          pages.data?.rows.length
            ? { emoji: '📋', title: 'No transactions match', hint: 'Try different words.' }
            : {
                emoji: '📋',
                title: 'No transactions yet',
                hint:
                  filter === 'all'
                    ? 'Your transaction history will appear here.'
                    : `No ${label} found.`,
              }
        }
      >
        {(movement) => <Movement movement={movement} onOpen={setOpenMovement} />}
      </List>
      <ReceiptModal
        visible={openMovement !== undefined}
        movement={openMovement}
        onClose={() => setOpenMovement(undefined)}
      />
    </MintPage>
  );
}

/**
 * Shows earnings and diamonds side by side. The visible captions are hidden from screen readers,
 * because the label of each figure already speaks its name together with its value.
 */
function Balances() {
  const { fmtWalletUSD, fmtDiamondWorth } = useMoney();
  // Cash and coins have separate flags, so one half can show its figure while the other still has
  // a dash. The dash keeps a balance that hasn't loaded from looking like zero.
  const { cash, wallets, diamonds, gold, hasLoadedCash, hasLoadedCoins } = useBalance();
  // Deposits and prizes aren't earnings. The other pages show this amount as Task Earnings too.
  const earnings = number(firstPresent(wallets?.task_wallet, cash));
  const earningsText = hasLoadedCash ? fmtWalletUSD(earnings) : '—';
  // Adds the gold, while the note below counts the diamonds alone: 120 diamonds and 30 gold show
  // 150 here and "120 earned" there.
  const diamondsText = hasLoadedCoins ? formatWhole(diamonds + gold) : '—';
  const earnedText = `${formatWhole(diamonds)} earned ≈ ${fmtDiamondWorth(diamonds)}`;
  return (
    <View style={styles.panel}>
      <View style={styles.rule} />
      <Text aria-hidden style={[styles.half, styles.caption]}>
        AVAILABLE TASK EARNINGS
      </Text>
      <Text aria-hidden style={[styles.half, styles.caption]}>
        DIAMONDS
      </Text>
      <View
        accessible
        role="group"
        aria-label={`Available task earnings: ${earningsText}`}
        style={styles.half}
      >
        <FitText size={24} style={styles.figure}>
          {earningsText}
        </FitText>
      </View>
      <View
        accessible
        role="group"
        aria-label={`Diamonds: ${diamondsText}`}
        style={[styles.half, styles.diamonds]}
      >
        <Gem size={16} color="#FFFFFF" />
        <View style={styles.grow}>
          <FitText size={24} style={styles.figure}>
            {diamondsText}
          </FitText>
        </View>
      </View>
      {hasLoadedCoins && <Text style={[styles.half, styles.note]}>{earnedText}</Text>}
    </View>
  );
}

interface MovementProps {
  movement: WalletTransaction;
  onOpen: (movement: WalletTransaction) => void;
}

function Movement({ movement, onOpen }: MovementProps) {
  const { fmtWalletUSD } = useMoney();
  const { title, amount, type, wallet } = movement;
  const { label, color } = statusOf(movement);
  const when = shortDateOf(movement);
  // An amount of zero counts as incoming, so it gets a plus and the green color.
  const isIncoming = amount >= 0;
  // The sign is written here and the formatter gets the absolute amount, so a minus can't appear
  // twice: −5 becomes "−" followed by the formatted 5.
  const amountText = `${isIncoming ? '+' : '−'}${fmtWalletUSD(Math.abs(amount))}`;
  // Blank parts are dropped from the spoken label, so a missing date leaves no stray comma.
  return (
    <Pressable
      role="button"
      aria-label={[title, amountText, label, when].filter(Boolean).join(', ')}
      onPress={() => onOpen(movement)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <KindTile kind={kindOf(type)} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        <Text style={styles.small}>{when}</Text>
      </View>
      <View style={styles.right}>
        <Text style={[styles.amount, { color: isIncoming ? colors.greenVal : colors.red }]}>
          {amountText}
        </Text>
        {wallet !== '' && <Text style={[styles.small, styles.wallet]}>{wallet}</Text>}
        <StatusPill dot={false} tone={color} label={label} />
      </View>
    </Pressable>
  );
}

/**
 * The children of `panel` are half its width and wrap, so their order in `Balances` makes the
 * grid: two captions, two figures, then the note. `flex-end` pushes that lone note to the right,
 * under the diamonds. `rule` is absolute, so it takes no place in the grid.
 */
const styles = StyleSheet.create({
  // The names have a row of their own, because one can take more lines than the other.
  panel: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    justifyContent: 'flex-end',
    marginBottom: space.md,
    paddingVertical: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.btnBg,
  },
  half: { width: '50%', paddingHorizontal: space.md },
  rule: {
    position: 'absolute',
    top: space.md,
    bottom: space.md,
    left: '50%',
    width: StyleSheet.hairlineWidth,
    backgroundColor: 'rgba(255,255,255,0.4)',
  },
  caption: {
    marginBottom: 4,
    fontSize: 11,
    fontWeight: '700',
    letterSpacing: 0.5,
    color: '#FFFFFF',
  },
  figure: { fontWeight: '800', color: '#FFFFFF' },
  diamonds: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  grow: { flex: 1, minWidth: 0 },
  note: { marginTop: 2, fontSize: 12, lineHeight: 16, color: '#FFFFFF' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  pressed: { opacity: 0.75 },
  words: { flex: 1, minWidth: 0 },
  title: { fontSize: 15, fontWeight: '600', color: colors.text1 },
  small: { marginTop: 2, fontSize: 13, color: colors.text2 },
  right: { alignItems: 'flex-end', gap: 2, maxWidth: '45%' },
  wallet: { textAlign: 'right' },
  amount: { fontSize: 15, fontWeight: '800' },
});
