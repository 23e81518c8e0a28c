/*
 * Turns `hitSlop` into a layer inside the button that reaches past its edges. Touches on the layer
 * bubble up to the `Pressable` around it.
 */
import type { ReactNode } from 'react';
import { Pressable, type PressableProps, View } from 'react-native';

interface TouchProps extends PressableProps {
  children: ReactNode;
}

/** Browsers don't support `hitSlop`, so an invisible layer of that size takes the touches. */
export function Touch({ hitSlop, children, ...control }: TouchProps) {
  const insets = typeof hitSlop === 'object' ? hitSlop : undefined;
  const everySide = typeof hitSlop === 'number' ? hitSlop : 0;
  // A negative offset moves an edge outwards: `{ top: 8 }` gives -8 at the top and 0 elsewhere,
  // and the number 10 gives -10 on each side.
  const [top, right, bottom, left] = [insets?.top, insets?.right, insets?.bottom, insets?.left].map(
    (inset) => -(inset ?? everySide),
  );
  return (
    <Pressable {...control}>
      <View style={{ position: 'absolute', top, right, bottom, left }} />
      {children}
    </Pressable>
  );
}
