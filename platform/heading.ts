import { AccessibilityInfo, type Text, TextInput } from 'react-native';
import type { Met } from './tapRule';

/**
 * Android has one window for all pages and questions, so nobody hears of another one by itself: its
 * heading takes the focus of the screen reader, which alone notices.
 */

/** TalkBack misses what comes in the 300 ms after an alert has closed. */
const AGAIN_MS = 350;

type View = Text & Met;

const titles = new Set<View>();
const headings = new Set<View>();

let asked: string | undefined;
let told: { heading: View; words: string } | undefined;
/** Whether nobody was led to it yet: what loads first has its heading later. */
let isDue = false;
/** Menus, sheets and alerts that lie over the page. */
let layers = 0;
let looking: ReturnType<typeof setTimeout> | undefined;

const among = (shown: Set<View>) => (view: Text | null) => {
  if (!view) return;
  shown.add(view as View);
  look();
  return () => void shown.delete(view as View);
};

/** For what names a page, and for what names a part of it. */
export const titleRef = among(titles);
export const headingRef = among(headings);

/** Leads to the heading of the page, or to that of a question, which is its own. */
export function leadToHeading(question = asked): void {
  asked = question;
  isDue = true;
  look();
}

/** Nobody is led out of what lies over the page. The answer tells of a page that came under it. */
export function coverPage(): () => void {
  layers += 1;
  clearTimeout(looking);
  return () => {
    layers -= 1;
    look();
  };
}

interface Part {
  firstElementChild: Part | null;
  parentElement: Part | null;
}

/** Leads to what is read first in a part of the page: TalkBack takes the view that can have its focus. */
export function leadInto(place: object): void {
  const part = place as Part;
  let view = part;
  while (view.firstElementChild) view = view.firstElementChild;
  for (; view !== part; view = view.parentElement ?? part) focusOn(view);
  focusOn(part);
}

const focusOn = (view: object) => AccessibilityInfo.sendAccessibilityEvent(view as Text, 'focus');

function look(): void {
  if (!isDue || layers > 0) return;
  clearTimeout(looking);
  looking = setTimeout(tell);
}

function tell(): void {
  const all = [...titles, ...headings];
  const heading = all.find(({ textContent }) => textContent === asked) ?? all[0];
  if (!heading) return;
  isDue = false;
  const words = heading.textContent ?? '';
  // Such as when another tab of the page was chosen. A form's next step is a page of its own.
  if (heading === told?.heading && words === told.words) return;
  const isFirst = told === undefined;
  told = { heading, words };
  // What has just been loaded is read from its top.
  // React Native still names the last field when that has gone with its page.
  const field = TextInput.State.currentlyFocusedInput() as Met | null;
  if (isFirst || field?.isConnected) return;
  const lead = () => {
    if (heading.isConnected) focusOn(heading);
  };
  lead();
  looking = setTimeout(lead, AGAIN_MS);
}
