/*
 * Holds the tree of native views that React commits, computes their boxes on demand, and answers
 * questions about place, text and nesting. React builds nodes through `fabric` and hands over a
 * whole tree in `completeRoot`; that drops the cached boxes, so the next reader computes them
 * again. Events go the other way, through the one handler that React registers. Views are matched
 * by `handle` and not by identity, because a changed view is a new clone with the same handle.
 */
import {
  type Box,
  isScroller,
  layOut,
  type PhoneSize,
  type Point,
  type Shadow,
} from './phoneLayout';

type Dispatch = (handle: unknown, event: string, details: object) => void;

/** How browsers say that one element is inside another. */
const CONTAINED_BY = 16;

/**
 * Keeps the views that the app renders, lays them out, and tells the app where they are. `problems`
 * gets an entry for each text that a phone can't render.
 */
export function phoneDisplay(size: PhoneSize, problems: string[]) {
  /** Sends an event to the app. */
  let dispatch: Dispatch = () => undefined;
  const announcements: string[] = [];
  let views: Shadow[] = [];
  // Undefined means out of date. The empty array at the start fits the empty `views`.
  let boxes: Box[] | undefined = [];
  // Counts commits and real scrolls, so comparing two readings shows whether anything happened in
  // between.
  let changes = 0;
  /** How far each list is scrolled, and the place that each view was last told, by handle. */
  const offsets = new Map<unknown, Point>();
  const reportedPlaces = new Map<unknown, string>();

  const layout = () => {
    boxes ??= layOut(views, size, offsets);
    return boxes;
  };
  const boxOf = ({ handle }: Shadow) => layout().find(({ view }) => view.handle === handle);
  // In window coordinates, with scrolling taken off. A view that isn't on the screen gets four
  // zeros instead of an error.
  const frameOf = (view: Shadow) => {
    const { left = 0, top = 0, width = 0, height = 0 } = boxOf(view) ?? {};
    return [left, top, width, height] as const;
  };

  function change() {
    changes += 1;
    // Android lays out several changes at once.
    if (boxes) setTimeout(reportPlaces);
    // Must follow the check above: a second change before the timer runs finds no boxes and starts
    // no second timer, unless something asked for the layout in between.
    boxes = undefined;
  }

  // Sends places in the parent, not in the window, so scrolling a list causes no layout events for
  // its content.
  function reportPlaces() {
    for (const { view, x, y, width, height } of layout()) {
      // Joined to text, such as "0,56,360,48", because two arrays with equal numbers are not equal
      // with `===`.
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
    // A list 600 high with 1000 of content scrolls to 400 at most, so a request for Infinity ends
    // there. Content shorter than the list gives a negative limit, which the outer `max` turns
    // into 0.
    const offset = {
      x: Math.max(0, Math.min(x, contentSize.width - width)),
      y: Math.max(0, Math.min(y, contentSize.height - height)),
    };
    const { x: oldX, y: oldY } = offsets.get(view.handle) ?? { x: 0, y: 0 };
    if (offset.x === oldX && offset.y === oldY) return;
    offsets.set(view.handle, offset);
    // The offset has to be stored by now, since the next layout reads it.
    change();
    setTimeout(() =>
      dispatch(view.handle, 'topScroll', {
        contentOffset: offset,
        contentSize,
        layoutMeasurement: { width, height },
      }),
    );
  }

  // `parent` is the name of the view one level up. A raw text under a name without "Text" is
  // recorded in `problems` but still returned, and each further reading records it again.
  const textOf = ({ name, props, children }: Shadow, parent = ''): string => {
    if (name !== 'RCTRawText') return children.map((child) => textOf(child, name)).join(' ');
    if (!parent.includes('Text')) problems.push(`Text outside <Text>: "${props.text}"`);
    return props.text ?? '';
  };

  /** Returns the views on the screen from the outermost one down to this one. */
  const pathTo = ({ handle }: Shadow, nodes = views): Shadow[] => {
    // Searches depth first. An empty result means that this branch doesn't hold the view.
    for (const node of nodes) {
      if (node.handle === handle) return [node];
      const path = pathTo({ handle } as Shadow, node.children);
      if (path.length > 0) return [node, ...path];
    }
    return [];
  };
  // Prefers the committed version, since `node` may be an older clone. Passing 'Text' keeps a raw
  // text that is asked for directly from counting as misplaced.
  const getTextContent = (node: Shadow) => textOf(pathTo(node).at(-1) ?? node, 'Text');

  return {
    layout,
    changes: () => changes,
    announcements,
    // Wrapped, because `registerEventHandler` replaces the variable; returning `dispatch` itself
    // would hand out the first handler, which does nothing.
    dispatch: (...event: Parameters<Dispatch>) => dispatch(...event),
    text: () => views.map((view) => textOf(view)).join(' '),
    /** Returns the view with this name for screen readers, or with this text. */
    find(label: string): Shadow {
      const hasText = ({ props, children }: Shadow): boolean =>
        props.text === label || children.some(hasText);
      // A label names any view, but a text only names one that is `accessible`.
      const isNamed = (node: Shadow) =>
        node.props.accessibilityLabel === label || (node.props.accessible && hasText(node));
      // Stops at the outermost match and skips a hidden branch as a whole. With several matches,
      // the first in tree order wins.
      const findNamed = (node: Shadow): Shadow[] => {
        if (node.props.display === 'none') return [];
        return isNamed(node) ? [node] : node.children.flatMap(findNamed);
      };
      const [node] = views.flatMap(findNamed);
      if (!node) throw new Error(`Nothing here is called "${label}".`);
      return node;
    },
    /** React renders the app through these functions. */
    fabric: {
      registerEventHandler: (handler: Dispatch) => {
        dispatch = handler;
      },
      createNode: (_tag: number, name: string, _root: number, props: object, handle: unknown) => ({
        name,
        props: { ...props },
        children: [],
        handle,
      }),
      // Copies the children array, because `appendChild` pushes into it and would otherwise alter
      // the tree that is on the screen.
      cloneNode: (node: Shadow) => ({ ...node, children: [...node.children] }),
      cloneNodeWithNewChildren: (node: Shadow) => ({ ...node, children: [] }),
      cloneNodeWithNewProps: (node: Shadow, newProps: object) => ({
        ...node,
        props: { ...node.props, ...newProps },
        children: [...node.children],
      }),
      cloneNodeWithNewChildrenAndProps: (node: Shadow, newProps: object) => ({
        ...node,
        props: { ...node.props, ...newProps },
        children: [],
      }),
      createChildSet: () => [],
      appendChild: (parent: Shadow, child: Shadow) => parent.children.push(child),
      appendChildToSet: (set: Shadow[], child: Shadow) => set.push(child),
      completeRoot(_root: number, newViews: Shadow[]) {
        views = newViews;
        change();
      },
      sendAccessibilityEvent: (node: Shadow) => announcements.push(getTextContent(node)),
      dispatchCommand(view: Shadow, command: string, [x, y]: number[] = []) {
        if (!isScroller(view)) return;
        if (command === 'scrollTo') scrollTo(view, x ?? 0, y ?? 0);
        if (command === 'scrollToEnd') scrollTo(view, Infinity, Infinity);
      },
    },
    /** Through these functions, the app finds out what is on the screen, and where. */
    elements: {
      getTextContent,
      isConnected: (node: Shadow) => pathTo(node).length > 0,
      getParentNode: (node: Shadow) => pathTo(node).at(-2)?.handle,
      getChildNodes: (node: Shadow) =>
        pathTo(node)
          .at(-1)
          ?.children.map(({ handle }) => handle) ?? [],
      // The path to `other` holds the views around it, so finding `node` there means that `other`
      // is inside.
      compareDocumentPosition: (node: Shadow, other: Shadow) =>
        pathTo(other).some(({ handle }) => handle === node.handle) ? CONTAINED_BY : 0,
      getBoundingClientRect: frameOf,
      measure(view: Shadow, done: (...frame: number[]) => void) {
        const [left, top, width, height] = frameOf(view);
        const { x = 0, y = 0 } = boxOf(view) ?? {};
        done(x, y, width, height, left, top);
      },
      // Subtracts two window places, so `other` needn't be an ancestor. `_fail` is never called.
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
  };
}
