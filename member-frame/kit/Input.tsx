import type { Ref } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import { LONGEST } from '../../utils/longest';
import { plain } from '../../utils/typed';
import { painted, usePalette } from './palette';

export interface InputProps extends TextInputProps {
  ref?: Ref<TextInput>;
  /** What is wrong with the text, in words. */
  error?: string;
}

/** A longer placeholder needs smaller letters to fit on a small phone. */
const LONG_EXAMPLE = 30;

/** The place to write in, for a field that draws the frame around it. */
export function Input({ error, style, ...input }: InputProps) {
  const palette = usePalette();
  const styles = stylesFor(palette);
  // Android says what a field holds, or its example, in place of its name.
  const said = !input.secureTextEntry && (input.value || input.placeholder);
  const label = input['aria-label'] ?? input.accessibilityLabel;
  const name = said && said !== label && label;
  return (
    <TextInput
      maxLength={longestFor(input)}
      placeholderTextColor={palette.muted}
      accessibilityHint={[name, error].filter(Boolean).join(', ') || undefined}
      aria-invalid={Boolean(error)}
      {...input}
      onChangeText={(typed) => input.onChangeText?.(isText(input) ? typed : plain(typed))}
      style={[
        styles.input,
        input.editable === false && styles.fixed,
        input.value === '' && (input.placeholder ?? '').length > LONG_EXAMPLE && styles.example,
        style,
      ]}
    />
  );
}

const TEXTS: readonly unknown[] = [undefined, 'default', 'text', 'search', 'url'];

const isText = ({ keyboardType, inputMode }: TextInputProps): boolean =>
  TEXTS.includes(inputMode ?? keyboardType);

/** As long as the server usually takes them; fields for less name their own. */
function longestFor({ multiline, keyboardType, inputMode }: TextInputProps): number {
  if (multiline) return LONGEST.text;
  if (keyboardType === 'url' || inputMode === 'url') return LONGEST.link;
  if (keyboardType === 'phone-pad' || inputMode === 'tel') return LONGEST.phone;
  return LONGEST.line;
}

const stylesFor = painted((p) => ({
  input: {
    minWidth: 0,
    padding: 0,
    fontSize: 16,
    color: p.text,
    // The caret shows where one writes; the browser's frame would only add a second.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  fixed: { color: p.muted },
  example: { fontSize: 14 },
}));
