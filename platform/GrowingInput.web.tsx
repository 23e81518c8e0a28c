import { useLayoutEffect, useRef } from 'react';
import { TextInput, type TextInputKeyPressEvent, type TextInputProps } from 'react-native';

/** The caret already shows the focus. The browser's outline would be a second frame. */
const GROWING = { fieldSizing: 'content', outlineStyle: 'none' } as object;
/** React Native's types don't have this prop. */
const FROM_ONE_LINE = { rows: 1 } as object;

/** Safari and older browsers don't know `fieldSizing`. */
const CAN_GROW = CSS.supports('field-sizing', 'content');

/** While an input method composes a word, Enter has another code. */
const ENTER_CODE = 13;

/**
 * Browsers only grow a field if they are told to, and have another prop for the submit key. With a
 * mouse, Enter always submits, and Shift+Enter begins a new line.
 */
export function GrowingInput({ style, submitBehavior, ...props }: TextInputProps) {
  const { onSubmitEditing, value } = props;
  const input = useRef<TextInput>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the text changes
  useLayoutEffect(() => {
    if (CAN_GROW) return;
    const field = input.current as unknown as HTMLTextAreaElement;
    field.style.height = 'auto';
    const borders = field.offsetHeight - field.clientHeight;
    field.style.height = `${field.scrollHeight + borders}px`;
  }, [value]);
  const submitWithEnter = (event: TextInputKeyPressEvent) => {
    const { keyCode, shiftKey } = event.nativeEvent as unknown as KeyboardEvent;
    const isEnter = keyCode === ENTER_CODE && !shiftKey;
    if (!isEnter || !onSubmitEditing || !matchMedia('(pointer: fine)').matches) return;
    // Otherwise the field would begin a new line, or lose the focus.
    event.preventDefault();
    onSubmitEditing(event as never);
  };
  return (
    <TextInput
      {...props}
      {...FROM_ONE_LINE}
      ref={input}
      blurOnSubmit={submitBehavior !== undefined && submitBehavior !== 'newline'}
      onKeyPress={submitWithEnter}
      style={[GROWING, style]}
    />
  );
}
