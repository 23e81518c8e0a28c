import { TextInput, type TextInputProps } from 'react-native';

/** The caret shows where one writes; the browser's frame would only add a second. */
const GROWING = { fieldSizing: 'content', outlineStyle: 'none' } as object;
/** Unknown to the phone's types. */
const FROM_ONE_LINE = { rows: 1 } as object;

/** Browsers keep the height of a field unless they are told, and know the submit key by another name. */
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
