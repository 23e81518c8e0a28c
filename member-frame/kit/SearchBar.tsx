/*
 * Draws a search field with an optional filter button beside it. The component holds no state: the
 * text comes in through value, and typing or clearing goes out through onChangeText, so the parent
 * has to store the new text for the field to change. The optional callbacks also decide what is
 * shown, as the filter button exists only with onFilter.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';
import { Input } from './Input';

interface SearchBarProps {
  value: string;
  onChangeText: (text: string) => void;
  /**
   * Also serves as the field's accessible name, so it should make sense when read out alone.
   */
  placeholder: string;
  /** Adds a filter button beside the field. */
  onFilter?: () => void;
  /** How many filters are active. The button shows the number. */
  filterCount?: number;
  autoFocus?: boolean;
  /**
   * Gets the text from the submit event instead of value. Passing it also turns the return key
   * into a search key.
   */
  onSubmit?: (text: string) => void;
  /** Adds a button that clears the field. */
  clearable?: boolean;
}

export function SearchBar(props: SearchBarProps) {
  const { value, onChangeText, placeholder, onFilter, autoFocus, onSubmit, clearable } = props;
  // A missing count is treated as 0, which leaves the button plain with the label "Filters". With
  // 3, it turns green, shows the number and is read out as "Filters, 3 active".
  const { filterCount = 0 } = props;
  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <Icon name="search" size={20} color={c.muted} />
        <Input
          value={value}
          onChangeText={onChangeText}
          placeholder={placeholder}
          aria-label={placeholder}
          autoFocus={autoFocus}
          autoCapitalize="none"
          autoCorrect={false}
          returnKeyType={onSubmit && 'search'}
          onSubmitEditing={onSubmit && (({ nativeEvent }) => onSubmit(nativeEvent.text))}
          style={styles.input}
        />
        {clearable && value !== '' && (
          <Pressable
            role="button"
            aria-label="Clear search"
            onPress={() => onChangeText('')}
            style={styles.clear}
          >
            <Icon name="close" size={20} color={c.muted} />
          </Pressable>
        )}
      </View>
      {onFilter && (
        <Pressable
          role="button"
          aria-label={filterCount > 0 ? `Filters, ${filterCount} active` : 'Filters'}
          onPress={onFilter}
          style={[styles.filter, filterCount > 0 && styles.filtering]}
        >
          <Icon name="options-outline" size={21} color={filterCount > 0 ? c.white : c.text} />
          {filterCount > 0 && (
            <Text allowFontScaling={false} style={styles.count}>
              {filterCount}
            </Text>
          )}
        </Pressable>
      )}
    </View>
  );
}

/**
 * Shared by the field and the filter button, so both are equally tall. The border takes 1 at the
 * top and bottom, and the 46 that remain are the height of the input and the clear button.
 */
const frame = {
  height: 48,
  alignItems: 'center',
  borderWidth: 1,
  borderColor: c.border,
  backgroundColor: c.white,
} as const;

/**
 * The count hangs 6 over the button's corner. Its height is fixed at 20, with an equal line height
 * to centre the digits, which is why its text doesn't scale with the system's font size. A longer
 * number can grow sideways from the minimum width.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
  field: {
    ...frame,
    flex: 1,
    flexDirection: 'row',
    gap: space.sm,
    paddingLeft: space.md,
    borderRadius: radius.pill,
  },
  input: { flex: 1, height: 46, paddingRight: space.md, fontSize: 15 },
  clear: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center' },
  filter: { ...frame, width: 48, justifyContent: 'center', borderRadius: 15 },
  filtering: { borderColor: c.green, backgroundColor: c.green },
  count: {
    position: 'absolute',
    top: -6,
    right: -6,
    minWidth: 20,
    height: 20,
    borderRadius: 10,
    overflow: 'hidden',
    fontSize: 12,
    lineHeight: 20,
    fontWeight: '800',
    textAlign: 'center',
    color: c.white,
    backgroundColor: c.red,
  },
});
