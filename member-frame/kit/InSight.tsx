import { type ReactNode, useContext, useRef } from 'react';
import { View } from 'react-native';
import { type PageView, ScrollingPage } from './scrollingPage';

/**
 * Goes around the part that members came for, such as a question with its answers. If the window is
 * too short to show all of it below the rest of the page, the page opens there. It moves only once:
 * afterwards the member scrolls it. With a new `key`, it moves again, as for the next question.
 */
export function InSight({ children }: { children: ReactNode }) {
  const { getView } = useContext(ScrollingPage);
  const part = useRef<View>(null);
  const isDone = useRef(false);
  const scrollToPart = () => {
    const page = getView() as PageView | null;
    const content = page?.getInnerViewRef();
    if (isDone.current || !page || !content) return;
    isDone.current = true;
    page.measure((_x, _y, _width, visibleHeight) => {
      part.current?.measureLayout(content, (_left, top, _partWidth, height) => {
        // The last question may have left the page scrolled down.
        page.scrollTo({ y: top + height > visibleHeight ? top : 0, animated: false });
      });
    });
  };
  return (
    <View ref={part} onLayout={scrollToPart}>
      {children}
    </View>
  );
}
