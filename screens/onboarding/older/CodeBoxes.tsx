/*
 * Takes a six-digit code in separate boxes and moves the cursor as digits are typed or deleted.
 * The parent owns the digits: each change goes out through `onChange` and comes back as a prop,
 * while this component keeps only references to the inputs. When the last box completes the code,
 * the joined string goes to `onFull`.
 */
import { type RefObject, useImperativeHandle, useRef } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { colors } from '@/theme/colors';
import { onlyDigits as digitsIn, normalizeTyped } from '@/utils/typed';

const INDEXES = [0, 1, 2, 3, 4, 5] as const;
/**
 * An empty string marks a box without a digit. The parent can use this array as its first value
 * and to clear the boxes.
 */
export const EMPTY_CODE: readonly string[] = INDEXES.map(() => '');

interface CodeBoxesProps {
  digits: readonly string[];
  onChange: (digits: readonly string[]) => void;
  /** Called once all six boxes are filled. */
  onFull: (code: string) => void;
  busy: boolean;
  /** Set to a function that moves the cursor to the first box. */
  focusFirst: RefObject<(() => void) | null>;
}

/** Six boxes for the six digits of a code. */
export function CodeBoxes({ digits, onChange, onFull, busy, focusFirst }: CodeBoxesProps) {
  const boxes = useRef<(TextInput | null)[]>([]);
  const focus = (index: number) => boxes.current[index]?.focus();
  // The outer function builds the handle and the inner one is the handle itself, so the parent
  // calls `focusFirst.current?.()`.
  useImperativeHandle(focusFirst, () => () => focus(0));
  // Finds the first empty box, which gets the green border. It is -1 when all are filled, so none
  // is marked.
  const nextIndex = digits.indexOf('');

  function changeDigit(changedIndex: number, digit: string): readonly string[] {
    const newDigits = digits.map((one, index) => (index === changedIndex ? digit : one));
    onChange(newDigits);
    return newDigits;
  }

  function handleDigit(index: number, text: string) {
    // A filled box can report its old and new characters together: "4" followed by 7 arrives as
    // "47", and the last digit, 7, is kept.
    const digit = digitsIn(normalizeTyped(text)).slice(-1);
    // The `digits` prop is still the old array here, so the check for a full code must use the
    // returned one.
    const newDigits = changeDigit(index, digit);
    if (!digit) return;
    if (index < 5) focus(index + 1);
    else if (!newDigits.includes('')) onFull(newDigits.join(''));
  }

  function handleBackspace(index: number) {
    // Backspace in a filled box just clears it through `onChangeText`. In an empty box it clears
    // the one before and moves there, so repeated presses delete leftwards.
    if (index === 0 || digits[index]) return;
    changeDigit(index - 1, '');
    focus(index - 1);
  }

  return (
    <View style={styles.row}>
      {INDEXES.map((index) => (
        <TextInput
          key={index}
          ref={(box) => {
            boxes.current[index] = box;
          }}
          aria-label={`Digit ${index + 1} of 6`}
          value={digits[index]}
          onChangeText={(text) => handleDigit(index, text)}
          onKeyPress={({ nativeEvent }) => {
            if (nativeEvent.key === 'Backspace') handleBackspace(index);
          }}
          keyboardType="number-pad"
          autoFocus={index === 0}
          selectTextOnFocus
          readOnly={busy}
          maxFontSizeMultiplier={1.2}
          style={[styles.box, index === nextIndex && styles.next]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8, marginTop: 24 },
  box: {
    flex: 1,
    minWidth: 0,
    height: 56,
    padding: 0,
    outlineWidth: 0,
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: 12,
    fontSize: 24,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
    backgroundColor: colors.bg1,
  },
  next: { borderColor: colors.green },
});
