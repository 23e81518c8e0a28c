import type { Phone } from './phone';
import { type Box, isField, isLayer, isPicture, isScroller } from './phoneLayout';
import { isIcon } from './phoneText';

/** Finds what members can't read or see on a phone. */

/** Smaller differences come from rounding, or aren't visible. */
const TOLERANCE = 2;
/** How high and wide a list must be to show something. */
const MIN_LIST_SIZE = 20;

/** The part of the window in which a view is visible, or can be scrolled to. */
interface Room {
  left: number;
  top: number;
  right: number;
  bottom: number;
  /** The innermost list or layer around the view. Others may lie above or below it. */
  layer?: Box;
}

const EVERYWHERE: Room = { left: -Infinity, top: -Infinity, right: Infinity, bottom: Infinity };

const edgesOf = ({ left, top, width, height }: Box): Room => ({
  left,
  top,
  right: left + width,
  bottom: top + height,
});

/** Returns what two rectangles have in common. */
const common = (one: Room, other: Room): Room => ({
  left: Math.max(one.left, other.left),
  top: Math.max(one.top, other.top),
  right: Math.min(one.right, other.right),
  bottom: Math.min(one.bottom, other.bottom),
});

/** Returns the room for what is inside the box. */
function roomIn(box: Box, outerRoom: Room): Room {
  const { name, props } = box.view;
  if (isLayer(box.view)) return { ...edgesOf(box), layer: box };
  // Members can tap through such a view, as it floats above the rest.
  if (props.pointerEvents === 'box-none') return { ...outerRoom, layer: box };
  // The tab bar covers what reaches beyond the page.
  const isClipped = props.overflow === 'hidden' || props.testID === 'screen';
  if (!isClipped && !isScroller(box.view)) return outerRoom;
  const { left, top, right, bottom } = common(edgesOf(box), outerRoom);
  if (!isScroller(box.view)) return { left, top, right, bottom, layer: outerRoom.layer };
  const visibleEdges = name === 'RCTScrollView' ? { left, right } : { top, bottom };
  return { ...EVERYWHERE, ...visibleEdges, layer: box };
}

export function problemsOf([window, ...boxes]: Box[]): string[] {
  if (!window) return [];
  const problems: string[] = [];
  const rooms = new Map<Box | undefined, Room>();
  const texts: { words: string; edges: Room; layer?: Box }[] = [];
  for (const box of boxes) {
    const { view, parent, width, height, text } = box;
    const room = rooms.get(parent) ?? edgesOf(window);
    rooms.set(box, roomIn(box, room));
    if (box.isHidden) continue;
    const size = Math.min(width, height);
    const isCollapsedList =
      isScroller(view) &&
      size < MIN_LIST_SIZE &&
      box.children.some((child) => child.height > MIN_LIST_SIZE);
    if (isCollapsedList || (isPicture(view) && size < TOLERANCE))
      problems.push(`${view.name} in "${wordsAround(box)}" has no size`);

    const words = wordsIn(box);
    if (!text || !words) continue;
    const report = (problem: string) => problems.push(`"${words}" ${problem}`);
    if (size < TOLERANCE) report('has no size');
    else if (text.brokenWord) report(`breaks the word "${text.brokenWord}"`);
    const edges = edgesOf(box);
    const visible = common(edges, room);
    const isCut = Object.entries(visible).some(
      ([side, place]) => Math.abs(place - Reflect.get(edges, side)) > TOLERANCE,
    );
    if (isCut) report('leaves the page');
    // Icons may lie on texts, and texts on a pale sign.
    const isFaint = Number(view.props.opacity ?? 1) < 0.3;
    if (isFaint || text.lines[0]?.letters.some(({ run }) => isIcon(run.style))) continue;
    for (const other of texts) {
      if (other.layer !== room.layer) continue;
      const { left, top, right, bottom } = common(edges, other.edges);
      if (Math.min(right - left, bottom - top) > TOLERANCE + 1) report(`overlaps "${other.words}"`);
    }
    texts.push({ words, edges, layer: room.layer });
  }
  return problems;
}

const wordsIn = ({ text }: Box) => text?.words.trim() ?? '';

/** Returns the first words near a view, to find it. */
function wordsAround(box: Box): string {
  const wordsInside = (one: Box): string => wordsIn(one) || one.children.map(wordsInside).join(' ');
  const words = (box.view.props.accessibilityLabel ?? wordsInside(box)).trim().slice(0, 40);
  return words || !box.parent ? words : wordsAround(box.parent);
}

/** The height of a field with its frame, and some space around it. */
const MIN_ROOM = 60;

/** Opens the keyboard for the last field, and returns a problem if the keyboard covers the field. */
export async function keyboardProblems(phone: Phone): Promise<string[]> {
  const field = lastField(phone.layout());
  if (!field) return [];
  const keyboardTop = phone.openKeyboard(field);
  await phone.settle();
  const movedField = lastField(phone.layout()) ?? field;
  phone.closeKeyboard();
  // Android scrolls to the field, so its list only needs enough room.
  const list = listAround(movedField);
  const { bottom } = edgesOf(list ?? movedField);
  const isCovered = bottom > keyboardTop + TOLERANCE || (list && list.height < MIN_ROOM);
  return isCovered ? [`the keyboard covers "${wordsIn(field)}"`] : [];
}

function listAround({ parent }: Box): Box | undefined {
  if (!parent || isLayer(parent.view)) return undefined;
  return parent.view.name === 'RCTScrollView' ? parent : listAround(parent);
}

/** Returns the last field in which a member can write. */
function lastField(boxes: Box[]): Box | undefined {
  const layer = boxes.findLastIndex(({ view }) => isLayer(view));
  return boxes
    .slice(Math.max(0, layer))
    .findLast(({ view, isHidden }) => isField(view) && !isHidden && view.props.editable !== false);
}
