import { TextInput, type TextInputProps } from 'react-native';

/** The caret already shows the focus. The browser's outline would be a second frame. */
const GROWING = { fieldSizing: 'content', outlineStyle: 'none' } as object;
/** React Native's types don't have this prop. */
const FROM_ONE_LINE = { rows: 1 } as object;

/** Browsers only grow a field if they are told to, and have another prop for the submit key. */
export function GrowingInput({ style, submitBehavior, ...props }: TextInputProps) {
  return (
    <TextInput
      {...props}
      {...FROM_ONE_LINE}
      blurOnSubmit={submitBehavior !== undefined && submitBehavior !== 'newline'}
      style={[GROWING, style]}
    />
  );
}
