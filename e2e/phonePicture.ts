/*
 * Turns a laid-out tree of boxes into one HTML string, with the fonts embedded so the page loads
 * nothing else. Drawing starts at the first box and recurses through its children, so the divs are
 * nested as the views are. Boxes and texts arrive in shared window coordinates and are converted
 * to offsets from the element around them. Text is placed line by line as it was measured, so the
 * browser doesn't choose the line breaks.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type Box, isField, isLayer, isPicture, isScroller, type Shadow } from './phoneLayout';
import { isIcon, ROBOTO_FILES, textOf, widthOf } from './phoneText';

/** Draws the screen of a phone as a web page, with grey boxes for pictures. */
export const pictureOf = ([window]: Box[]) =>
  `<!doctype html><style>${FONTS} ${CSS}</style>${window ? drawBox(window) : ''}`;

// The browser would otherwise round the width of each letter to whole pixels.
const CSS = `
  body { margin: 0; text-rendering: geometricPrecision }
  div { position: absolute; box-sizing: border-box }`;

const face = (family: string, weight: string, file: string) =>
  `@font-face { font-family: ${family}; font-weight: ${weight};
    src: url(data:font/ttf;base64,${readFileSync(file, 'base64')}) }`;
const ICONS = join(
  __dirname,
  '../node_modules/@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/Ionicons.ttf',
);
/**
 * The fonts are read once, on import, so a missing file fails there. One icon file serves the
 * whole range of weights, while Roboto has a file for each.
 */
const FONTS = [
  face('Icons', '100 900', ICONS),
  ...[...ROBOTO_FILES].map(([weight, file]) => face('Roboto', weight, file)),
].join('\n');

const escaped = (text: string) => text.replace(/[&<>"]/g, (char) => `&#${char.codePointAt(0)};`);

/**
 * Styles that are undefined are left out. The content goes in as it is, so plain text must pass
 * through escaped first.
 */
function element(tag: string, styles: Record<string, unknown>, content: string): string {
  const css = Object.entries(styles).filter(([, value]) => value !== undefined);
  return `<${tag} style="${css.map((rule) => rule.join(':')).join(';')}">${content}</${tag}>`;
}

const px = (size: number) => `${size}px`;

/** React Native sends a colour as a number: first its opacity, then red, green and blue. */
function colorOf(color: unknown): string | undefined {
  if (typeof color !== 'number') return undefined;
  // For example, 0x80FF0000 gives an opacity of 128 / 255 and the colour 255 0 0. The mask keeps
  // one byte, so negative numbers work too.
  const [alpha = 0, ...rgb] = [24, 16, 8, 0].map((shift) => (color >>> shift) & 255);
  return `rgb(${rgb.join(' ')} / ${alpha / 255})`;
}

const SIDES = ['Top', 'Right', 'Bottom', 'Left'];
const CORNERS = ['TopLeft', 'TopRight', 'BottomRight', 'BottomLeft'];
/**
 * A side's own width wins over the general one, even if it is 0.
 */
const borderOf = ({ props }: Shadow, side: string) =>
  Number(props[`border${side}Width`] ?? props.borderWidth ?? 0);

function drawBox(box: Box): string {
  const { view, parent, left, top, width, height } = box;
  const { props } = view;
  // This leaves out the children too, whatever their own state.
  if (box.isHidden) return '';
  const isOutermost = !parent || isLayer(view);
  // A list such as translateY 8, then scale 2 becomes "translateY(8px) scale(2)". The order is
  // kept, since CSS gives another result if it changes.
  const transforms = [props.transform ?? []].flat().flatMap(Object.entries);
  // CSS measures left and top from inside the parent's border. A child at 30 in a parent at 10
  // with a border of 2 therefore gets 18.
  const styles = {
    // Layers cover the whole window, wherever they are.
    position: isOutermost ? 'fixed' : undefined,
    left: px(isOutermost ? 0 : left - parent.left - borderOf(parent.view, 'Left')),
    top: px(isOutermost ? 0 : top - parent.top - borderOf(parent.view, 'Top')),
    width: px(width),
    height: px(height),
    background: isPicture(view) ? '#b8c7d9' : colorOf(props.backgroundColor),
    'border-style': props.borderStyle ?? 'solid',
    'border-width': SIDES.map((side) => px(borderOf(view, side))).join(' '),
    'border-color': SIDES.map(
      (side) => colorOf(props[`border${side}Color`] ?? props.borderColor) ?? 'black',
    ).join(' '),
    'border-radius': CORNERS.map((corner) =>
      px(Number(props[`border${corner}Radius`] ?? props.borderRadius ?? 0)),
    ).join(' '),
    overflow: isScroller(view) || props.overflow === 'hidden' ? 'hidden' : undefined,
    opacity: props.opacity,
    'z-index': isLayer(view) ? 9_999 : props.zIndex,
    transform: transforms
      .map(([name, value]) => `${name}(${/translate/.test(name) ? px(value) : value})`)
      .join(' '),
  };
  return element('div', styles, drawText(box) + box.children.map(drawBox).join(''));
}

function drawText({ view, text }: Box): string {
  if (!text) return '';
  const { textAlign, multiline, placeholderTextColor } = view.props;
  const hasOnlyPlaceholder = isField(view) && !view.props.text;
  // Fields of one line centre their text.
  const isCentred = isField(view) && !multiline;
  // A text 20 high in a room of 48 starts 14 lower.
  let top = text.top + (isCentred ? (text.room.height - text.height) / 2 : 0);
  const lines = text.lines.map(({ letters, height }) => {
    // The set keeps the order in which the runs first appear, so each run becomes one span in its
    // place.
    const parts = [...new Set(letters.map(({ run }) => run))].map((run) => {
      const { fontSize = 14, fontWeight = '400', letterSpacing = 0, color } = run.style;
      const words = textOf(letters.filter((letter) => letter.run === run));
      const styles = {
        font: `${fontWeight} ${px(fontSize)} ${isIcon(run.style) ? 'Icons' : 'Roboto'}`,
        'letter-spacing': px(letterSpacing),
        color: colorOf(hasOnlyPlaceholder ? placeholderTextColor : color),
      };
      return element('span', styles, escaped(words));
    });
    const styles = {
      top: px(top - borderOf(view, 'Top')),
      left: px(text.left - borderOf(view, 'Left')),
      width: px(text.room.width),
      height: px(height),
      'line-height': px(height),
      'text-align': textAlign,
      'white-space': 'nowrap',
      // The browser's arrows are wider than the phone's, which doesn't cut the text.
      overflow: widthOf(letters) > text.room.width + 1 ? 'hidden' : undefined,
      'text-overflow': 'ellipsis',
    };
    // Lines can differ in height, so each starts where the previous one ended.
    top += height;
    return element('div', styles, parts.join(''));
  });
  return lines.join('');
}
