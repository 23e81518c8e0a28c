/*
 * Shows the chosen option in a field frame and opens a sheet with the list when pressed. The
 * parent owns the value; this component only remembers whether the sheet is open and what was
 * typed into the search. Typing narrows the list by label, and a press on a row reports the
 * option's value, closes the sheet and clears the search.
 */
import { type Ref, useState } from 'react';
import { FlatList, Text, type View } from 'react-native';
import { OptionRow } from '@/member-frame/kit/OptionRow';
import { paletteStyles, usePalette } from '@/member-frame/kit/palette';
import { SearchField } from '@/member-frame/kit/SearchField';
import { Sheet } from '@/member-frame/kit/Sheet';
import { Icon } from '@/platform/Icon';
import { space, type } from '@/theme/tokens';
import { FieldFrame, type FieldLook } from './FieldFrame';

/** Lists longer than this can be searched. */
const SHORT_LIST = 8;

interface SelectOption<Value> {
  value: Value;
  label: string;
}

/**
 * `right` is left out because the arrow takes that place. `ref` goes to the pressable frame.
 */
export interface SelectProps<Value> extends Omit<FieldLook, 'right'> {
  ref?: Ref<View>;
  value: Value | null | undefined;
  options: readonly SelectOption<Value>[];
  onChange: (value: Value) => void;
}

export function Select<Value extends string | number>(props: SelectProps<Value>) {
  const { ref, value, options, onChange, ...look } = props;
  const { label } = look;
  const [isOpen, setOpen] = useState(false);
  const [search, setSearch] = useState('');
  // Undefined when the value is null, undefined or no longer among the options; the field then
  // shows "Choose…". The match is strict, so "1" doesn't find 1.
  const chosenOption = options.find((option) => option.value === value);
  // Ignores the search text if the list has become short: the search field is gone, so nobody could
  // clear it.
  const hasSearch = options.length > SHORT_LIST;
  // With 8 options there is no search, with 9 there is. Labels are lowercased as well, so "BER"
  // finds "Berlin". An empty query is contained in every label and filters nothing out.
  const query = hasSearch ? search.toLowerCase() : '';
  const palette = usePalette();
  const styles = stylesFor(palette);

  // Only a choice clears the search text. Closing the sheet in another way keeps it, so the list
  // is still filtered at the next opening.
  const choose = (option: SelectOption<Value>) => {
    onChange(option.value);
    setOpen(false);
    setSearch('');
  };
  return (
    <>
      <FieldFrame
        look={{ ...look, right: <Icon name="chevron-down" size={20} color={palette.muted} /> }}
        press={{
          ref,
          role: 'button',
          'aria-label': `${label}: ${chosenOption?.label ?? 'not chosen'}`,
          accessibilityHint: look.error,
          onPress: () => setOpen(true),
        }}
      >
        <Text style={[styles.value, !chosenOption && styles.none]}>
          {chosenOption?.label ?? 'Choose…'}
        </Text>
      </FieldFrame>
      <Sheet open={isOpen} onClose={() => setOpen(false)} title={label}>
        {hasSearch && <SearchField value={search} onChange={setSearch} placeholder="Search" />}
        <FlatList
          role="radiogroup"
          aria-label={label}
          style={[styles.list, hasSearch && styles.searched]}
          data={options.filter((option) => option.label.toLowerCase().includes(query))}
          keyExtractor={(option) => String(option.value)}
          keyboardShouldPersistTaps="handled"
          initialNumToRender={12}
          ListEmptyComponent={
            <Text style={styles.nothing}>
              {query ? `Nothing matches “${search}”.` : 'There is nothing to choose from.'}
            </Text>
          }
          renderItem={({ item }) => (
            <OptionRow
              label={item.label}
              selected={item === chosenOption}
              onPress={() => choose(item)}
            />
          )}
        />
      </Sheet>
    </>
  );
}

/**
 * `list` is only as tall as its rows up to 360 and may shrink, so a short list leaves no gap in
 * the sheet.
 */
const stylesFor = paletteStyles((p) => ({
  value: { fontSize: 16, color: p.text },
  none: { color: p.muted },
  list: { flexGrow: 0, flexShrink: 1, maxHeight: 360 },
  // Keeps its height when few options match. Otherwise, the search field would move while the
  // member types.
  searched: { height: 360 },
  nothing: { ...type.small, paddingVertical: space.md, color: p.muted },
}));
