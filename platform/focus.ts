import { AccessibilityInfo, type Text, TextInput } from 'react-native';
import type { TapTarget } from './tapRule';

/**
 * All pages and questions are in one Android window, so screen readers don't notice when another
 * one opens. This moves their focus to its heading. Without a screen reader, it has no effect.
 */

/**
 * TalkBack ignores a new focus in the 300 ms after an alert has closed, so the heading gets it
 * twice.
 */
const REPEAT_MS = 350;

type View = Text & TapTarget;

const titles = new Set<View>();
const headings = new Set<View>();

let preferredText: string | undefined;
let announced: { heading: View; text: string } | undefined;
/** Whether a heading still has to get the focus. A page that is loading has none yet. */
let isDue = false;
/** The number of menus, sheets and alerts that are open over the page. */
let layerCount = 0;
let timer: ReturnType<typeof setTimeout> | undefined;

const registerIn = (views: Set<View>) => (view: Text | null) => {
  if (!view) return;
  views.add(view);
  announceSoon();
  return () => void views.delete(view);
};

/** Refs for the title of a page, and for the headings of its parts. */
export const titleRef = registerIn(titles);
export const headingRef = registerIn(headings);

/** Moves the focus to the heading of the page, or to the question if there is one. */
export function focusHeading(headingText = preferredText): void {
  preferredText = headingText;
  isDue = true;
  announceSoon();
}

/**
 * Keeps the focus in a layer that covers the page. Call the returned function when the layer
 * closes: it reads out a page that has opened below.
 */
export function trapFocus(): () => void {
  layerCount += 1;
  clearTimeout(timer);
  return () => {
    layerCount -= 1;
    announceSoon();
  };
}

interface PagePart {
  firstElementChild: PagePart | null;
  parentElement: PagePart | null;
}

/**
 * Moves the focus to the first text in a part of the page. TalkBack picks the first view that can
 * have the focus.
 */
export function focusPart(container: object): void {
  const part = container as PagePart;
  let view = part;
  while (view.firstElementChild) view = view.firstElementChild;
  for (; view !== part; view = view.parentElement ?? part) focusOn(view);
  focusOn(part);
}

const focusOn = (view: object) => AccessibilityInfo.sendAccessibilityEvent(view as Text, 'focus');

function announceSoon(): void {
  if (!isDue || layerCount > 0) return;
  clearTimeout(timer);
  timer = setTimeout(announce);
}

function announce(): void {
  const candidates = [...titles, ...headings];
  const heading =
    candidates.find(({ textContent }) => textContent === preferredText) ?? candidates[0];
  if (!heading) return;
  isDue = false;
  const text = heading.textContent ?? '';
  // The page is the same, for example after a change of tabs. The next step of a form has a new
  // heading.
  if (heading === announced?.heading && text === announced.text) return;
  const isFirst = announced === undefined;
  announced = { heading, text };
  // The first page is read from its top anyway, and a member who is typing stays in the field.
  // React Native still returns the last field after it has gone with its page.
  const field = TextInput.State.currentlyFocusedInput() as TapTarget | null;
  if (isFirst || field?.isConnected) return;
  const focus = () => {
    if (heading.isConnected) focusOn(heading);
  };
  focus();
  timer = setTimeout(focus, REPEAT_MS);
}
