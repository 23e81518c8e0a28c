import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { UNTOUCHABLE } from '../../platform/taps';
import { endTap, isLastPress, unseenAfterTap } from './doubleTap';

interface OpenedProps {
  /** Names what is shown: a screen, a step, a question. Every other value is opened anew. */
  what: unknown;
  testID?: string;
  children: ReactNode;
}

/**
 * What a tap has just opened takes no press: the second one of a double tap would choose or pay
 * something there. The frame, sheets and pages have this by themselves; steps and questions that
 * change inside a page are named with `step` on the page, or stand in an `Opened` of their own.
 */
export function Opened({ what, ...view }: OpenedProps) {
  return <View style={styles.fill} {...view} {...useOpened(what)} />;
}

/**
 * The press of a button that may go away on it, as "Clear filters" and "Try again" do: the row that
 * comes up in its place takes no press either. Nor does the button itself when it stands for
 * something else now, as "Edit" that became "Save".
 */
export function usePress(
  onPress: (() => void) | undefined,
  title?: string,
): (() => void) | undefined {
  const pressedAt = useRef(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: under another title it is another button
  useLayoutEffect(
    () => () => {
      if (isLastPress(pressedAt.current)) endTap();
    },
    [title],
  );
  return (
    onPress &&
    (() => {
      pressedAt.current = Date.now();
      onPress();
    })
  );
}

/** The same for a view that is there already. */
export function useOpened(what: unknown): ViewProps | undefined {
  const [held, setHeld] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another thing is opened anew
  useLayoutEffect(() => {
    const rest = unseenAfterTap();
    setHeld(rest > 0);
    if (!rest) return;
    const timer = setTimeout(() => setHeld(false), rest);
    return () => clearTimeout(timer);
  }, [what]);
  return held ? UNTOUCHABLE : undefined;
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
