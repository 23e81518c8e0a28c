import { useContext, useRef, useState } from 'react';
import { View } from 'react-native';
import { type PageView, ScrollingPage } from './scrollingPage';
import { useEffectWhen } from './useEffectWhen';

/**
 * Goes at the beginning of each long text if only one of them is open at a time. When one opens, the
 * text above it may close and move this beginning out of sight. Then the page scrolls back to it.
 */
export function BeginningInSight({ isOpen }: { isOpen: boolean }) {
  const { getView } = useContext(ScrollingPage);
  const beginning = useRef<View>(null);
  // Lists render an open text again while the member scrolls. That must not move the page.
  const [isOpenFromStart, setOpenFromStart] = useState(isOpen);
  if (isOpenFromStart && !isOpen) setOpenFromStart(false);
  useEffectWhen(isOpen && !isOpenFromStart, () => {
    const page = getView() as PageView | null;
    const content = page?.getInnerViewRef();
    const part = beginning.current;
    if (!page || !content || !part) return;
    measureTop(page, (pageTop) =>
      measureTop(part, (top) => {
        if (top >= pageTop) return;
        part.measureLayout(content, (_left, y) => page.scrollTo({ y, animated: false }));
      }),
    );
  });
  return <View ref={beginning} />;
}

/** Finds out where a view is in the window. */
const measureTop = (view: Pick<View, 'measure'>, onTop: (top: number) => void) =>
  view.measure((_x, _y, _width, _height, _left, top) => onTop(top));
