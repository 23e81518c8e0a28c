/*
 * Draws a search field in the colours of the current palette, with a cross that shows only while
 * there is text. The parent owns the text: typing and clearing both go through onChange, and the
 * new value comes back as a prop. The field keeps just a ref to its input, to return the focus
 * after clearing.
 */
import { useRef } from 'react';
import { Pressable, type TextInput, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { radius, space } from '@/theme/tokens';
import { Input } from './Input';
import { paletteStyles, usePalette } from './palette';

interface SearchFieldProps {
  value: string;
  /**
   * Gets the whole new text, or an empty one when the member presses the cross.
   */
  onChange: (text: string) => void;
  placeholder: string;
  /** Read out instead of the placeholder. */
  label?: string;
  /** Called when the member presses the keyboard's search key. */
  onSubmit?: () => void;
  onBlur?: () => void;
  /** For a field that appears after a tap. */
  autoFocus?: boolean;
}

/** A search field. It doesn't correct or capitalise the text, as members often search for names. */
export function SearchField(props: SearchFieldProps) {
  const { value, onChange, placeholder, label, onSubmit, onBlur, autoFocus } = props;
  const input = useRef<TextInput>(null);
  const palette = usePalette();
  const styles = stylesFor(palette);
  return (
    <View style={styles.field}>
      <Icon name="search" size={18} color={palette.muted} />
      <Input
        ref={input}
        value={value}
        onChangeText={onChange}
        placeholder={placeholder}
        aria-label={label ?? placeholder}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        onSubmitEditing={onSubmit}
        onBlur={onBlur}
        autoFocus={autoFocus}
        style={styles.input}
      />
      {value !== '' && (
        <Pressable
          role="button"
          aria-label="Clear search"
          onPress={() => {
            // The cross disappears once the parent stores the empty text. Focusing the input lets
            // the member type the next search without tapping the field again.
            onChange('');
            input.current?.focus();
          }}
          style={styles.clear}
        >
          <Icon name="close-circle" size={18} color={palette.muted} />
        </Pressable>
      )}
    </View>
  );
}

/**
 * The input is as tall as the field's minimum height, so a tap near the upper or lower edge still
 * reaches it.
 */
const stylesFor = paletteStyles((p) => ({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 46,
    paddingLeft: space.md,
    borderRadius: radius.md,
    backgroundColor: p.sunken,
  },
  input: {
    flex: 1,
    minHeight: 46,
    paddingHorizontal: space.sm,
    fontSize: 15,
  },
  clear: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
}));
