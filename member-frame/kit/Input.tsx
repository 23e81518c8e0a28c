import type { Ref } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import { painted, usePalette } from './palette';

/** As long as the server takes them; fields for less name their own. */
const LONGEST_TEXT = 5_000;

export interface InputProps extends TextInputProps {
  ref?: Ref<TextInput>;
  /** What is wrong with the text, in words. */
  error?: string;
}

/** The place to write in, for a field that draws the frame around it. */
export function Input({ error, style, ...input }: InputProps) {
  const palette = usePalette();
  const styles = stylesFor(palette);
  return (
    <TextInput
      maxLength={LONGEST_TEXT}
      placeholderTextColor={palette.muted}
      accessibilityHint={error}
      aria-invalid={Boolean(error)}
      {...input}
      style={[styles.input, input.editable === false && styles.fixed, style]}
    />
  );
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
}));
