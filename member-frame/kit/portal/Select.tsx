/*
 * Lets the member choose one value: a field box shows the current choice and opens a sheet with
 * the options, which can be searched if there are many. The choice belongs to the caller, who gets
 * it through onChange and has to pass it back as value. Only the open state and the search text
 * are kept here.
 */
import { useState } from 'react';
import { FlatList, StyleSheet, Text } from 'react-native';
import { Icon } from '../../../platform/Icon';
import { c, space, type } from '../../../theme/tokens';
import { OptionRow } from '../OptionRow';
import { SearchField } from '../SearchField';
import { Sheet } from '../Sheet';
import { FieldBox, type FieldLook } from './FieldBox';

/** Longer lists can be searched. */
const SHORT_LIST = 8;

export interface SelectOption<Value> {
  /**
   * Has to be unique among the options, also when written as a string, because it is the row's
   * key: 1 and "1" would clash.
   */
  value: Value;
  label: string;
}

interface SelectProps<Value> extends FieldLook {
  /**
   * If no option has this value, the field shows "Choose…" and is read as "not chosen".
   */
  value: Value | null | undefined;
  options: readonly SelectOption<Value>[];
  onChange: (value: Value) => void;
}

export function Select<Value extends string | number>(props: SelectProps<Value>) {
  const { value, options, onChange, ...look } = props;
  const { label } = look;
  const [open, setOpen] = useState(false);
  const [search, setSearch] = useState('');
  const chosen = options.find((option) => option.value === value);
  // The search ignores case and matches anywhere in a label: "ward 3" finds "Ward 3" and "Ward
  // 30". Spaces count, as nothing is trimmed.
  const wanted = search.toLowerCase();

  // Clears the search, so the next opening starts with the full list. Closing the sheet without a
  // choice keeps the text.
  const choose = (option: SelectOption<Value>) => {
    onChange(option.value);
    setOpen(false);
    setSearch('');
  };
  // With 8 options there is no search field; with 9 there is. Filtering keeps the option objects
  // themselves, so a row can be compared with the chosen option by identity.
  return (
    <>
      <FieldBox
        {...look}
        right={<Icon name="chevron-down" size={20} color={c.muted} />}
        role="button"
        aria-label={`${label}: ${chosen?.label ?? 'not chosen'}`}
        accessibilityHint={look.error}
        onPress={() => setOpen(true)}
      >
        <Text style={[styles.value, !chosen && styles.none]}>{chosen?.label ?? 'Choose…'}</Text>
      </FieldBox>
      <Sheet open={open} onClose={() => setOpen(false)} title={label}>
        {options.length > SHORT_LIST && (
          <SearchField value={search} onChange={setSearch} placeholder="Search" />
        )}
        <FlatList
          role="radiogroup"
          aria-label={label}
          style={styles.list}
          data={options.filter((option) => option.label.toLowerCase().includes(wanted))}
          keyExtractor={(option) => String(option.value)}
          keyboardShouldPersistTaps="handled"
          initialNumToRender={12}
          ListEmptyComponent={<Text style={styles.nothing}>Nothing matches “{search}”.</Text>}
          renderItem={({ item }) => (
            <OptionRow label={item.label} chosen={item === chosen} onPress={() => choose(item)} />
          )}
        />
      </Sheet>
    </>
  );
}

const styles = StyleSheet.create({
  value: { fontSize: 16, color: c.text },
  none: { color: c.muted },
  list: { flexGrow: 0, flexShrink: 1, maxHeight: 360 },
  nothing: { ...type.small, paddingVertical: space.md },
});
