/**
 * Nobody hears of another page or question that comes within the same document. So its heading takes
 * the focus, which is read out, and names the window.
 */

/** A browser finds them by itself. */
export const titleRef = undefined;
export const headingRef = undefined;

const LOOK_EVERY_MS = 50;
/** A page can be long in coming. */
const LONGEST_MS = 10_000;

/** A member who types or goes from tab to tab stays there. */
const KEEPS = 'input, textarea, select, [role=tab]';

let looking: ReturnType<typeof setTimeout> | undefined;
let asked: string | undefined;
let told: string | undefined;

/** Waits for the heading, and until no layer covers the page. A question is its own heading. */
export function leadToHeading(question = asked): void {
  asked = question;
  clearTimeout(looking);
  const end = performance.now() + LONGEST_MS;
  let isFree = false;
  const look = () => {
    // A layer that closes gives back the focus a moment after it has gone.
    const wasFree = isFree;
    isFree = !document.querySelector('[aria-modal=true]');
    const page = isFree && wasFree && document.querySelector('main');
    const heading = page && headingOf(page);
    if (heading) tell(page, heading);
    else if (performance.now() < end) looking = setTimeout(look, LOOK_EVERY_MS);
  };
  looking = setTimeout(look);
}

/** The page that came under a layer is told of once that has gone. */
export const coverPage = () => () => leadToHeading();

/** A page without a title of its own has that of its first section. */
function headingOf(page: Element): HTMLElement | undefined {
  const headings = [...page.querySelectorAll<HTMLElement>('h1, h2, h3')];
  const title = headings.find(({ tagName }) => tagName === 'H1') ?? headings[0];
  title?.setAttribute('aria-level', '1');
  return headings.find(({ textContent }) => textContent === asked) ?? title;
}

function tell(page: Element, heading: HTMLElement): void {
  const words = heading.textContent ?? '';
  // What has just been loaded is read from its top.
  const isFirst = told === undefined;
  const isNew = words !== told;
  const holder = document.activeElement;
  const isLost = !holder || holder === document.body;
  told = words;
  document.title = `${words} · Brivano`;
  if (isFirst) return;
  if (!isLost && (!isNew || (page.contains(holder) && holder.matches(KEEPS)))) return;
  // The same element may hold it for what it said before.
  heading.blur();
  hold(heading);
}

/** The keyboard goes on from there, and what it is called is read out. */
export function leadInto(place: object): void {
  const part = place as HTMLElement;
  if (document.activeElement !== part) hold(part);
}

/** Nobody comes there by the keyboard alone. */
function hold(part: HTMLElement): void {
  part.tabIndex = -1;
  part.style.outline = 'none';
  part.focus({ preventScroll: true });
}
