import { type RefObject, useImperativeHandle, useRef } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { colors } from '../../../theme/colors';
import { digits as digitsIn, normalizeTyped } from '../../../utils/typed';

const PLACES = [0, 1, 2, 3, 4, 5] as const;
export const EMPTY_CODE: readonly string[] = PLACES.map(() => '');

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
  const focus = (place: number) => boxes.current[place]?.focus();
  useImperativeHandle(focusFirst, () => () => focus(0));
  const next = digits.indexOf('');

  function write(place: number, digit: string): readonly string[] {
    const newDigits = digits.map((one, index) => (index === place ? digit : one));
    onChange(newDigits);
    return newDigits;
  }

  function handleDigit(place: number, typed: string) {
    const digit = digitsIn(normalizeTyped(typed)).slice(-1);
    const newDigits = write(place, digit);
    if (!digit) return;
    if (place < 5) focus(place + 1);
    else if (!newDigits.includes('')) onFull(newDigits.join(''));
  }

  function handleBackspace(place: number) {
    if (place === 0 || digits[place]) return;
    write(place - 1, '');
    focus(place - 1);
  }

  return (
    <View style={styles.row}>
      {PLACES.map((place) => (
        <TextInput
          key={place}
          ref={(box) => {
            boxes.current[place] = box;
          }}
          aria-label={`Digit ${place + 1} of 6`}
          value={digits[place]}
          onChangeText={(typed) => handleDigit(place, typed)}
          onKeyPress={({ nativeEvent }) => {
            if (nativeEvent.key === 'Backspace') handleBackspace(place);
          }}
          keyboardType="number-pad"
          autoFocus={place === 0}
          selectTextOnFocus
          readOnly={busy}
          maxFontSizeMultiplier={1.2}
          style={[styles.box, place === next && styles.next]}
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
