/*
 * Shows a sheet in which staff search for a merchant and tap one to pick it. The typed text lives
 * in the outer component and goes down trimmed to the inner one, which debounces it, loads the
 * matches and lists those that can take listings. A tap hands the whole merchant row to onPick;
 * closing the sheet is left to the parent.
 */
import { useState } from 'react';
import { FlatList, StyleSheet, Text } from 'react-native';
import { merchantLook } from '@/member-frame/cards/shopStates';
import { Async, SearchField, Sheet } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAsync, useDebounced } from '@/member-frame/kit/useAsync';
import { adminApi, type MerchantRow, takesListings } from '@/screens/staff/calls';
import { space, type } from '@/theme/tokens';

interface MerchantPickerProps {
  open: boolean;
  onClose: () => void;
  onPick: (merchant: MerchantRow) => void;
}

/** Asks which merchant a new listing is for. */
export function MerchantPicker({ open, onClose, onPick }: MerchantPickerProps) {
  // Held here and not in Merchants, so the typed text outlives the inner component when the sheet
  // closes.
  const [query, setQuery] = useState('');
  return (
    <Sheet open={open} onClose={onClose} title="Which merchant?">
      <SearchField value={query} onChange={setQuery} placeholder="Search merchants" />
      <Merchants query={query.trim()} onPick={onPick} />
    </Sheet>
  );
}

/** A component of its own, so that it loads nothing while the sheet is closed. */
function Merchants({ query, onPick }: { query: string } & Pick<MerchantPickerProps, 'onPick'>) {
  // Waits for a pause in typing before a new search. An empty query becomes undefined, so the call
  // then carries no search text and asks for merchants by name order alone.
  const debouncedQuery = useDebounced(query) || undefined;
  const load = useAsync(
    () => adminApi.merchants({ q: debouncedQuery, sort: 'name' }),
    [debouncedQuery],
  );
  // Keeps the earlier results while others load.
  const state = load.data ? { ...load, loading: false, error: undefined } : load;
  // takesListings filters after loading, so the empty text also appears when the search did match
  // merchants but none of them can take a listing.
  return (
    <Async load={state}>
      {({ merchants }) => (
        <FlatList
          style={styles.list}
          data={merchants.filter(takesListings)}
          keyExtractor={({ id }) => String(id)}
          keyboardShouldPersistTaps="handled"
          initialNumToRender={10}
          ListEmptyComponent={<Text style={styles.none}>No merchants found.</Text>}
          renderItem={({ item }) => (
            <ListRow
              title={item.name}
              text={item.category}
              accessibilityLabel={[item.name, item.category, item.statusLabel].join(', ')}
              right={<StatusPill {...merchantLook(item.state)} label={item.statusLabel} />}
              onPress={() => onPick(item)}
            />
          )}
        />
      )}
    </Async>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1, height: 420, marginTop: space.sm },
  none: { ...type.small, paddingVertical: space.lg, textAlign: 'center' },
});
