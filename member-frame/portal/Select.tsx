/*
 * Lets the member pick one of several options from a list in a sheet. A press on the box opens the
 * sheet, the search narrows the rows by label, and a press on a row hands its value to the caller.
 * The caller owns the chosen value; only the open sheet and the search text are kept here.
 */
import { useState } from 'react';
import {
  FlatList,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import { Icon } from '../../platform/Icon';
import { c, space } from '../../theme/tokens';
import { SearchField } from '../kit/SearchField';
import { Sheet } from '../kit/Sheet';
import { boxStyle, FieldLabel } from './Field';

/** Longer lists can be searched. */
const SHORT_LIST = 8;

/**
 * `value` has to be unique within a list, also as a string: it finds the chosen option and becomes
 * the key of the row, where 1 and "1" would be the same.
 */
export interface SelectOption<Value> {
  value: Value;
  label: string;
}

interface SelectProps<Value> {
  label: string;
  /**
   * With null, undefined or a value that no option has, the box reads "Choose…".
   */
  value: Value | null | undefined;
  options: readonly SelectOption<Value>[];
  onChange: (value: Value) => void;
  required?: boolean;
  style?: StyleProp<ViewStyle>;
}

/**
 * The search field appears from nine options on; eight still count as a short list.
 */
export function Select<Value extends string | number>(props: SelectProps<Value>) {
  const { label, value, options, onChange, required, style } = props;
  const [open, setOpen] = useState(false);
  const [search, setSearch] = useState('');
  // Compared strictly, so the value "3" doesn't find an option with the number 3. It's looked up
  // at each render and so follows a change of the options.
  const chosen = options.find((option) => option.value === value);
  // The labels are put in lower case too, and a match may stand anywhere: "AN" finds "Banana".
  const wanted = search.toLowerCase();

  // A press on a row doesn't close the sheet by itself, so that is done here. The search is
  // emptied so that the next opening starts with the whole list.
  const choose = (option: SelectOption<Value>) => {
    onChange(option.value);
    setOpen(false);
    setSearch('');
  };
  return (
    <View style={[styles.field, style]}>
      <Pressable
        role="button"
        aria-label={`${label}: ${chosen?.label ?? 'not chosen'}`}
        onPress={() => setOpen(true)}
        style={({ pressed }) => [styles.box, pressed && styles.pressed]}
      >
        <View style={styles.words}>
          <FieldLabel label={label} required={required} />
          <Text style={[styles.value, !chosen && styles.none]}>{chosen?.label ?? 'Choose…'}</Text>
        </View>
        <Icon name="chevron-down" size={20} color={c.muted} />
      </Pressable>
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
          renderItem={({ item }) => (
            <OptionRow label={item.label} chosen={item === chosen} onPress={() => choose(item)} />
          )}
        />
      </Sheet>
    </View>
  );
}

interface OptionRowProps {
  label: string;
  chosen: boolean;
  onPress: () => void;
}

/**
 * `chosen` comes from comparing the option objects themselves, which works because filtering keeps
 * the same objects. The tick is for the eye; `aria-checked` tells a screen reader.
 */
function OptionRow({ label, chosen, onPress }: OptionRowProps) {
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.option, pressed && styles.pressed]}
    >
      <Text style={styles.optionLabel}>{label}</Text>
      {chosen && <Icon name="checkmark" size={20} color={c.green} />}
    </Pressable>
  );
}

/**
 * `list` takes only the height of its rows, up to 360. At 48 or more a row, at most seven and a
 * half fit, and the rest scrolls. The 12 rows rendered at first are thus enough to fill it.
 */
const styles = StyleSheet.create({
  field: { marginBottom: space.sm },
  box: boxStyle,
  words: { flex: 1 },
  value: { paddingTop: 2, fontSize: 16, color: c.text },
  none: { color: c.muted },
  pressed: { opacity: 0.7 },
  list: { flexGrow: 0, flexShrink: 1, maxHeight: 360 },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 48,
    paddingVertical: space.xs,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  optionLabel: { flex: 1, fontSize: 15, color: c.text },
});
