/*
 * Lists the wallet's latest transactions, with a search field, a type filter and a receipt for the
 * one that is pressed. The parent loads the data and handles retries, while the search text, the
 * filter and the open receipt are state of `Transactions`. The visible rows are worked out again
 * on each render from the movements and those two inputs. `Movement` draws one row and reports a
 * press, which opens the shared `Receipt` at the end of the section.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import {
  passesFilter,
  stateOf,
  TRANSACTION_COUNT,
  TRANSACTION_FILTERS,
  type TransactionFilter,
  type WalletTransaction,
} from '@/member-frame/data/cash';
import {
  Button,
  EmptyState,
  ErrorState,
  Heading,
  LoadingState,
  SearchField,
} from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { amountWithCents } from '@/utils/amounts';
import { localDateOf, signedAmount } from './movement';
import { Receipt } from './Receipt';

/**
 * Undefined `movements` means there is nothing to show yet, which differs from an empty list.
 * `hasFailed` then decides between the error and the loading state.
 */
interface TransactionsProps {
  movements: readonly WalletTransaction[] | undefined;
  hasFailed: boolean;
  onRetry: () => void;
  onAll: () => void;
}

/** Shows the latest transactions of the cash wallet. */
export function Transactions({ movements, hasFailed, onRetry, onAll }: TransactionsProps) {
  const [search, setSearch] = useState('');
  const [filter, setFilter] = useState<TransactionFilter>('all');
  // Keeps the transaction itself rather than its position, so the receipt doesn't depend on the
  // row still being in the filtered list.
  const [openMovement, setOpenMovement] = useState<WalletTransaction>();
  const rows = movements ?? [];
  // A search of nothing but spaces counts as empty, and an empty query matches every row. Other
  // searches keep their outer spaces, so “ Quiz” looks for “ quiz”. The comparison relies on
  // `searchText` being in lower case.
  const query = search.trim() ? search.toLowerCase() : '';
  // A row has to pass both the type filter and the search.
  const matches = rows.filter((one) => passesFilter(one, filter) && one.searchText.includes(query));

  // Once there are movements, `hasFailed` is ignored, so a failed refresh leaves the old rows in
  // place. The empty state also needs loaded movements, or it would show up during loading. The
  // note about the latest transactions depends on the unfiltered rows: a full list means older
  // ones may exist, however few match the search.
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Heading style={styles.title}>Transactions</Heading>
        {movements && <Text style={styles.small}>{`${matches.length} of ${rows.length}`}</Text>}
      </View>
      <SearchField value={search} onChange={setSearch} placeholder="Search transactions" />
      <View style={styles.filters}>
        <Chips value={filter} options={TRANSACTION_FILTERS} onChange={setFilter} />
      </View>
      {!movements && (hasFailed ? <ErrorState onRetry={onRetry} /> : <LoadingState />)}
      {matches.map((movement) => (
        <Movement key={movement.id} movement={movement} onPress={() => setOpenMovement(movement)} />
      ))}
      {movements && matches.length === 0 && (
        <EmptyState
          title="No transactions match"
          hint="Try a different type, a wider date range, or clear the search."
          action={
            <Button
              title="Clear filters"
              variant="secondary"
              onPress={() => {
                // Both inputs have to be cleared, because either one alone can hide all the rows.
                setSearch('');
                setFilter('all');
              }}
            />
          }
        />
      )}
      {rows.length >= TRANSACTION_COUNT && (
        <>
          <Text style={[styles.small, styles.latest]}>
            {`This page shows only your latest ${rows.length} transactions.`}
          </Text>
          <TextLink title="See all transactions" onPress={onAll} />
        </>
      )}
      <Receipt movement={openMovement} onClose={() => setOpenMovement(undefined)} />
    </View>
  );
}

/**
 * Maps each state that `stateOf` can return to a pill colour. The pill's text comes from the
 * transaction's own `status`, so the wording can vary within one colour.
 */
const TONES = { completed: 'good', processing: 'quiet', open: 'warn' } as const;

/**
 * Draws one transaction as a button, with the arrow and the amount coloured by direction.
 */
function Movement({ movement, onPress }: { movement: WalletTransaction; onPress: () => void }) {
  const { title, amount, wallet, ref, status, fee, net } = movement;
  // An amount of 0 counts as incoming, as it does on the receipt.
  const isIncoming = amount >= 0;
  const color = isIncoming ? colors.greenVal : colors.red;
  // Empty parts are dropped before joining, so a transaction without a wallet reads as date ·
  // reference, with no separator left over.
  const facts = [localDateOf(movement), wallet, ref].filter(Boolean).join(' · ');
  // The label gathers title, amount, status and facts for screen readers, since the arrow and the
  // colours say nothing to them. The line with amount, fee and net appears for a fee other than 0
  // and shows absolute values.
  return (
    <Pressable
      role="button"
      aria-label={`${title}, ${signedAmount(amount)}, ${status}, ${facts}`}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Text
        allowFontScaling={false}
        style={[
          styles.arrow,
          { color, backgroundColor: isIncoming ? colors.greenBg : colors.redBg },
        ]}
      >
        {isIncoming ? '↓' : '↑'}
      </Text>
      <View style={styles.words}>
        <View style={styles.head}>
          <Text numberOfLines={1} style={styles.name}>
            {title}
          </Text>
          <Text style={[styles.amount, { color }]}>{signedAmount(amount)}</Text>
        </View>
        <Text numberOfLines={1} style={styles.small}>
          {facts}
        </Text>
        {fee !== 0 && (
          <Text style={styles.small}>
            {`Amount ${amountWithCents(Math.abs(amount))} · Fee ${amountWithCents(Math.abs(fee))} · Net ${amountWithCents(Math.abs(net))}`}
          </Text>
        )}
        <View style={styles.state}>
          <StatusPill dot={false} tone={TONES[stateOf(movement)]} label={status.toUpperCase()} />
        </View>
      </View>
    </Pressable>
  );
}

/**
 * The arrow is centred vertically by a line height equal to its box of 36. The title takes the
 * free width and is cut to one line, so a long one can't push the amount off the row.
 */
const styles = StyleSheet.create({
  section: { marginBottom: space.xl },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  title: { marginBottom: space.sm, fontSize: 19, fontWeight: '700', color: colors.text1 },
  filters: { marginTop: space.md },
  row: {
    flexDirection: 'row',
    gap: 12,
    paddingVertical: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  pressed: { opacity: 0.75 },
  arrow: {
    width: 36,
    height: 36,
    borderRadius: 12,
    overflow: 'hidden',
    fontSize: 18,
    fontWeight: '800',
    lineHeight: 36,
    textAlign: 'center',
  },
  words: { flex: 1, minWidth: 0 },
  name: { flex: 1, fontSize: 15, fontWeight: '600', color: colors.text1 },
  amount: { fontSize: 15, fontWeight: '800' },
  small: { marginTop: 2, fontSize: 13, color: colors.text2 },
  latest: { marginTop: space.md, textAlign: 'center' },
  state: { marginTop: 6 },
});
