import type { Ref } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { normalizeTyped } from '@/utils/typed';
import { useHasRoom } from './metrics';
import { paletteStyles, usePalette } from './palette';

export interface InputProps extends TextInputProps {
  ref?: Ref<TextInput>;
  /** Tells the member what is wrong with the text. */
  error?: string;
}

/** Returns how wide a phone has to be to show a placeholder in letters of normal size. */
const widthFor = (placeholder = '') => 115 + 8 * placeholder.length;

/** The text input inside a field, which draws the frame around it. */
export function Input({ error, style, ...input }: InputProps) {
  const palette = usePalette();
  const styles = stylesFor(palette);
  const hasRoom = useHasRoom(widthFor(input.placeholder));
  // Android reads out the value or placeholder of a field instead of its name.
  const spokenText = !input.secureTextEntry && (input.value || input.placeholder);
  const label = input['aria-label'] ?? input.accessibilityLabel;
  const unspokenLabel = spokenText && spokenText !== label && label;
  return (
    <TextInput
      maxLength={maxLengthFor(input)}
      placeholderTextColor={palette.muted}
      accessibilityHint={[unspokenLabel, error].filter(Boolean).join(', ') || undefined}
      aria-invalid={Boolean(error)}
      {...input}
      onChangeText={(text) => input.onChangeText?.(isText(input) ? text : normalizeTyped(text))}
      style={[
        styles.input,
        input.editable === false && styles.fixed,
        style,
        input.value === '' && !hasRoom && styles.example,
      ]}
    />
  );
}

const TEXT_TYPES: readonly unknown[] = [undefined, 'default', 'text', 'search', 'url'];

const isText = ({ keyboardType, inputMode }: TextInputProps): boolean =>
  TEXT_TYPES.includes(inputMode ?? keyboardType);

/** The longest texts that the server usually accepts. Fields with a lower limit set their own. */
function maxLengthFor({ multiline, keyboardType, inputMode }: TextInputProps): number {
  if (multiline) return MAX_LENGTHS.text;
  if (keyboardType === 'url' || inputMode === 'url') return MAX_LENGTHS.link;
  if (keyboardType === 'phone-pad' || inputMode === 'tel') return MAX_LENGTHS.phone;
  return MAX_LENGTHS.line;
}

const stylesFor = paletteStyles((p) => ({
  input: {
    minWidth: 0,
    padding: 0,
    fontSize: 16,
    color: p.text,
    // The caret already shows the focus. The browser's outline would be a second frame.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  fixed: { color: p.muted },
  example: { fontSize: 13 },
}));
