import {
  type Box,
  isScroller,
  layOut,
  type PhoneSize,
  type Point,
  type Shadow,
} from './phoneLayout';

/**
 * Lays out what the app renders, and tells the app where it is. `dispatch` sends events to the app.
 */
export function phoneDisplay(
  size: PhoneSize,
  dispatch: (handle: unknown, event: string, details: object) => void,
) {
  let views: Shadow[] = [];
  let boxes: Box[] | undefined = [];
  let changes = 0;
  /** How far lists are scrolled, and the last place that each view was told, by handle. */
  const offsets = new Map<unknown, Point>();
  const reportedPlaces = new Map<unknown, string>();

  const layout = () => {
    boxes ??= layOut(views, size, offsets);
    return boxes;
  };
  const boxOf = ({ handle }: Shadow) => layout().find(({ view }) => view.handle === handle);
  const frameOf = (view: Shadow) => {
    const { left = 0, top = 0, width = 0, height = 0 } = boxOf(view) ?? {};
    return [left, top, width, height] as const;
  };

  function change() {
    changes += 1;
    // Android lays out several changes at once.
    if (boxes) setTimeout(reportPlaces);
    boxes = undefined;
  }

  function reportPlaces() {
    for (const { view, x, y, width, height } of layout()) {
      const place = [x, y, width, height].join();
      if (!view.props.onLayout || reportedPlaces.get(view.handle) === place) continue;
      reportedPlaces.set(view.handle, place);
      dispatch(view.handle, 'topLayout', { layout: { x, y, width, height } });
    }
  }

  function scrollTo(view: Shadow, x: number, y: number) {
    const box = boxOf(view);
    if (!box) return;
    const { width, height } = box;
    const contentSize = {
      width: box.children[0]?.width ?? 0,
      height: box.children[0]?.height ?? 0,
    };
    const offset = {
      x: Math.max(0, Math.min(x, contentSize.width - width)),
      y: Math.max(0, Math.min(y, contentSize.height - height)),
    };
    const { x: oldX, y: oldY } = offsets.get(view.handle) ?? { x: 0, y: 0 };
    if (offset.x === oldX && offset.y === oldY) return;
    offsets.set(view.handle, offset);
    change();
    setTimeout(() =>
      dispatch(view.handle, 'topScroll', {
        contentOffset: offset,
        contentSize,
        layoutMeasurement: { width, height },
      }),
    );
  }

  return {
    layout,
    changes: () => changes,
    show(newViews: Shadow[]) {
      views = newViews;
      change();
    },
    measuring: {
      getBoundingClientRect: frameOf,
      measure(view: Shadow, done: (...frame: number[]) => void) {
        const [left, top, width, height] = frameOf(view);
        const { x = 0, y = 0 } = boxOf(view) ?? {};
        done(x, y, width, height, left, top);
      },
      measureLayout(
        view: Shadow,
        other: Shadow,
        _fail: unknown,
        done: (...frame: number[]) => void,
      ) {
        const [left, top, width, height] = frameOf(view);
        const [otherLeft, otherTop] = frameOf(other);
        done(left - otherLeft, top - otherTop, width, height);
      },
    },
    dispatchCommand(view: Shadow, command: string, [x, y]: number[] = []) {
      if (!isScroller(view)) return;
      if (command === 'scrollTo') scrollTo(view, x ?? 0, y ?? 0);
      if (command === 'scrollToEnd') scrollTo(view, Infinity, Infinity);
    },
  };
}
