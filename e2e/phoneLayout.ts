/*
 * Builds a tree of Yoga nodes beside the tree of views, has it computed for the phone's size, and
 * reads it back as a flat list of boxes. `planOf` copies styles through the `STYLES` table and
 * gives texts, fields and switches a function that measures them. `layOut` then walks the plans
 * from the outside in, adding the parents' places and taking off scroll offsets. The engine and
 * its settings are shared and set by `loadingYoga`, which must be awaited first. The nodes live
 * for one call only, while the boxes outlast it.
 */
import {
  Align,
  Direction,
  Display,
  Edge,
  Errata,
  FlexDirection,
  Gutter,
  Justify,
  loadYoga,
  MeasureMode,
  type Node,
  Overflow,
  PositionType,
  Wrap,
  type Yoga,
} from 'yoga-layout/load';
import {
  DENSITY,
  enlarged,
  fittedParagraph,
  type Paragraph,
  paragraph,
  type Run,
  type TextStyle,
} from './phoneText';

/** Computes where Android puts each view, with Yoga, React Native's own layout engine. */

/** A native view, as React Native describes it. */
export interface Shadow {
  name: string;
  props: TextStyle & {
    text?: string;
    placeholder?: string;
    accessibilityLabel?: string;
    accessible?: boolean;
    multiline?: boolean;
    numberOfLines?: number;
    adjustsFontSizeToFit?: boolean;
    /** How far around a button Android accepts a tap. */
    hitSlop?: number | { left?: number; right?: number };
    [name: string]: unknown;
  };
  children: Shadow[];
  /** Tells React to which element an event belongs. */
  handle: unknown;
}

/** Where a view is in the window. */
export interface Box {
  view: Shadow;
  parent?: Box;
  children: Box[];
  left: number;
  top: number;
  width: number;
  height: number;
  /** The place in the parent. */
  x: number;
  y: number;
  isHidden: boolean;
  /** The text of a text or field, and the place for it inside the box. */
  text?: Paragraph & { left: number; top: number; room: Size };
}

interface Size {
  width: number;
  height: number;
}

export interface Point {
  x: number;
  y: number;
}

interface Style {
  /** The function of Yoga that sets it. */
  setter: string;
  /**
   * The first argument of setters that take an edge or a gutter, as in `setMargin(Edge.Left, 8)`.
   */
  side?: number;
  /**
   * Yoga's numbers for the words that the style accepts.
   */
  words?: object;
}

const upperFirst = (name: string) => name.charAt(0).toUpperCase() + name.slice(1);
const SIDES = {
  '': Edge.All,
  Horizontal: Edge.Horizontal,
  Vertical: Edge.Vertical,
  Left: Edge.Left,
  Top: Edge.Top,
  Right: Edge.Right,
  Bottom: Edge.Bottom,
};
/**
 * `applyStyles` skips every name that isn't in this table, such as a colour. `Nowrap` is added
 * because `pascalCase` can't produce Yoga's spelling `NoWrap` from "nowrap".
 */
const STYLES: Record<string, Style> = {
  flexDirection: { setter: 'setFlexDirection', words: FlexDirection },
  flexWrap: { setter: 'setFlexWrap', words: { ...Wrap, Nowrap: Wrap.NoWrap } },
  justifyContent: { setter: 'setJustifyContent', words: Justify },
  alignContent: { setter: 'setAlignContent', words: Align },
  alignItems: { setter: 'setAlignItems', words: Align },
  alignSelf: { setter: 'setAlignSelf', words: Align },
  overflow: { setter: 'setOverflow', words: Overflow },
  display: { setter: 'setDisplay', words: Display },
  position: { setter: 'setPositionType', words: PositionType },
  gap: { setter: 'setGap', side: Gutter.All },
  rowGap: { setter: 'setGap', side: Gutter.Row },
  columnGap: { setter: 'setGap', side: Gutter.Column },
  inset: { setter: 'setPosition', side: Edge.All },
};
for (const name of [
  'flex',
  'flexGrow',
  'flexShrink',
  'flexBasis',
  'aspectRatio',
  'width',
  'height',
  'minWidth',
  'minHeight',
  'maxWidth',
  'maxHeight',
])
  STYLES[name] = { setter: `set${upperFirst(name)}` };
// "Left" gives `marginLeft`, `paddingLeft`, `borderLeftWidth` and `left`. The empty name gives
// `margin`, `padding` and `borderWidth` for all edges, but no position.
for (const [name, side] of Object.entries(SIDES)) {
  STYLES[`margin${name}`] = { setter: 'setMargin', side };
  STYLES[`padding${name}`] = { setter: 'setPadding', side };
  STYLES[`border${name}Width`] = { setter: 'setBorder', side };
  if (name) STYLES[name.toLowerCase()] = { setter: 'setPosition', side };
}

function applyStyles(node: Node, props: Shadow['props']) {
  for (const [name, value] of Object.entries(props)) {
    const { setter, side, words } = STYLES[name] ?? {};
    // A value that is neither a number nor a text, such as null, leaves Yoga's default in place.
    if (!setter || !/number|string/.test(typeof value)) continue;
    // Yoga for JavaScript refuses this value, which sets no limit.
    if (value === 'auto' && /^m(in|ax)/.test(name)) continue;
    // "space-between" becomes "SpaceBetween" and then the number of `Justify.SpaceBetween`.
    const setting = words ? Reflect.get(words, pascalCase(String(value))) : value;
    // Compares with undefined because `Edge.Left` is 0, which a plain truth test would take for no
    // side. `apply` keeps `node` as `this`.
    Reflect.get(node, setter).apply(node, side === undefined ? [setting] : [side, setting]);
  }
}

/** Turns "flex-start" into "FlexStart". */
const pascalCase = (words: string) => words.split('-').map(upperFirst).join('');

/**
 * Nested texts have another name. They need no plan, because `runsOf` reads them as part of the
 * outer text.
 */
const isText = ({ name }: Shadow) => /^RCT(Selectable)?Text$/.test(name);
export const isField = ({ name }: Shadow) => name === 'AndroidTextInput';
export const isLayer = ({ name }: Shadow) => name === 'RCTModalHostView';
export const isScroller = ({ name }: Shadow) =>
  /^(RCTScrollView|AndroidHorizontalScrollView)$/.test(name);
/** Views whose content has no size of its own. */
export const isPicture = ({ name }: Shadow) => /Image|Svg|Video|Map|WebView|Camera/.test(name);

/** Android's own size for a switch. */
const SWITCH = { width: 47, height: 27 };

const TEXT_STYLES = [
  'fontSize',
  'fontWeight',
  'fontFamily',
  'lineHeight',
  'letterSpacing',
  'textTransform',
  'allowFontScaling',
  'maxFontSizeMultiplier',
  'color',
];

/** Returns the parts of a text, which inherit its style. */
function runsOf({ props, children }: Shadow, inheritedStyle: TextStyle = {}): Run[] {
  // Drops unset styles, which would otherwise overwrite inherited ones. A child with only a
  // `fontWeight` keeps its parent's `fontSize`.
  const ownStyle = Object.entries(props).filter(
    ([key, value]) => TEXT_STYLES.includes(key) && value !== undefined && value !== null,
  );
  const style = { ...inheritedStyle, ...Object.fromEntries(ownStyle) };
  // An empty field is measured by its placeholder, hence `||`, which also passes over an empty
  // text.
  if (children.length === 0) return [{ text: props.text || props.placeholder || '', style }];
  return children.flatMap((child) => runsOf(child, style));
}

/** Returns a function that breaks the text of a view into lines. */
function linesOf(view: Shadow, textScale: number) {
  const { numberOfLines, multiline, adjustsFontSizeToFit } = view.props;
  const isOneLine = isField(view) && !multiline;
  // In React Native 0 lines means no limit, so `||` turns it into Infinity like a missing value.
  const maxLines = (isOneLine ? 1 : numberOfLines) || Infinity;
  const runs = runsOf(view).map(({ text, style }) => ({ text, style: enlarged(style, textScale) }));
  return (maxWidth = Infinity, maxHeight = Infinity): Paragraph => {
    if (adjustsFontSizeToFit) return fittedParagraph(runs, maxWidth, maxHeight, maxLines);
    // A one-line field doesn't wrap, so its text can come out wider than the room for it.
    return paragraph(runs, isOneLine ? Infinity : maxWidth, maxLines);
  };
}

/**
 * Pairs a view with its Yoga node. `children` stays empty for texts, fields, switches and
 * pictures, so nothing inside them gets a box.
 */
interface Plan {
  view: Shadow;
  node: Node;
  lines?: ReturnType<typeof linesOf>;
  children: Plan[];
}

let yoga: Yoga;
let config: ReturnType<Yoga['Config']['create']>;
/** Must have ended before the first layout. */
export const loadingYoga = loadYoga().then((loadedYoga) => {
  yoga = loadedYoga;
  config = yoga.Config.create();
  config.setErrata(Errata.All);
  // Makes Yoga round places to whole pixels: a density of 2 would give steps of 0.5.
  config.setPointScaleFactor(DENSITY);
});

function planOf(view: Shadow, phone: PhoneSize): Plan {
  const node = yoga.Node.create(config);
  const plan: Plan = { view, node, children: [] };
  applyStyles(node, view.props);
  // Yoga doesn't allow children on a node with a measure function, so views inside a text count
  // only through its lines.
  if (isText(view) || isField(view)) {
    const lines = linesOf(view, phone.textScale);
    plan.lines = lines;
    // The width without any limit, computed once because Yoga may call the function below several
    // times.
    const fullWidth = lines().width;
    // In the mode `Undefined`, the number that Yoga passes means nothing. A text 300 wide that may
    // take 200 reports 200 and the height of its wrapped lines.
    node.setMeasureFunc((width, widthMode, height, heightMode) => {
      const maxWidth = widthMode === MeasureMode.Undefined ? Infinity : width;
      const maxHeight = heightMode === MeasureMode.Undefined ? Infinity : height;
      return {
        width: Math.min(fullWidth, maxWidth),
        height: Math.min(lines(maxWidth, maxHeight).height, maxHeight),
      };
    });
  } else if (view.name === 'AndroidSwitch') node.setMeasureFunc(() => SWITCH);
  else if (!isPicture(view)) {
    plan.children = view.children.map((child) => planOf(child, phone));
    for (const [index, child] of plan.children.entries()) node.insertChild(child.node, index);
  }
  // After `applyStyles`, so that the window's size wins over the view's own style. The absolute
  // position keeps a layer from taking room among its siblings.
  if (isLayer(view)) {
    node.setPositionType(PositionType.Absolute);
    node.setWidth(phone.width);
    node.setHeight(phone.height);
  }
  return plan;
}

export interface PhoneSize {
  width: number;
  height: number;
  /** The size of texts in the phone's settings. */
  textScale: number;
}

/** Returns the boxes of all views, outermost first. `offsets` says how far each list is scrolled. */
export function layOut(views: Shadow[], phone: PhoneSize, offsets: Map<unknown, Point>): Box[] {
  // One root lets Yoga compute all views together. Its own box is the first in the result.
  const window = { name: 'Window', props: {}, children: views, handle: undefined };
  const root = planOf(window, phone);
  root.node.calculateLayout(phone.width, phone.height, Direction.LTR);
  const boxes: Box[] = [];
  const read = ({ view, node, lines, children }: Plan, parent?: Box) => {
    const { left: x, top: y, width, height } = node.getComputedLayout();
    // Yoga counts from the parent's corner. A layer starts at the window's corner instead, however
    // deep it is nested.
    const start = isLayer(view) || !parent ? { left: 0, top: 0 } : parent;
    // The parent's offset counts, because scrolling moves a list's children and not the list. A
    // child at `y` 300 in a list at `top` 100, scrolled by 250, gets `top` 150 and keeps its `y`.
    const offset = offsets.get(parent?.view.handle) ?? { x: 0, y: 0 };
    const box: Box = {
      view,
      parent,
      x,
      y,
      width,
      height,
      children: [],
      left: start.left + x - offset.x,
      top: start.top + y - offset.y,
      isHidden: view.props.display === 'none' || Boolean(parent?.isHidden),
    };
    if (lines) {
      const inset = (edge: Edge) => node.getComputedPadding(edge) + node.getComputedBorder(edge);
      const [left, top] = [inset(Edge.Left), inset(Edge.Top)];
      const room = {
        width: width - left - inset(Edge.Right),
        height: height - top - inset(Edge.Bottom),
      };
      // Breaks the lines again for the final room, which can differ from the sizes that Yoga tried
      // on the way.
      box.text = { ...lines(room.width, room.height), left, top, room };
    }
    boxes.push(box);
    parent?.children.push(box);
    // Comes after the box is complete, since the children add its `left` and `top` to their own.
    for (const child of children) read(child, box);
  };
  read(root);
  // Yoga's nodes lie in WebAssembly memory, which the garbage collector doesn't clear. The boxes
  // hold plain numbers and need no node any more.
  root.node.freeRecursive();
  return boxes;
}
