/**
 * Screen readers don't notice when another page or question opens in the same document. This moves
 * the focus to its heading, which is then read out, and puts the heading into the window's title.
 */

/** Not needed in a browser, where the page can be searched for headings. */
export const titleRef = undefined;
export const headingRef = undefined;

const CHECK_EVERY_MS = 50;
/** Some pages take this long to load. */
const MAX_WAIT_MS = 10_000;

/** A member who is typing or switching tabs keeps the focus there. */
const KEEPS_FOCUS = 'input, textarea, select, [role=tab]';

let timer: ReturnType<typeof setTimeout> | undefined;
let preferredText: string | undefined;
let announcedText: string | undefined;
/** The part of the page that has the focus, or had it until a layer took it. */
let lastFocused: HTMLElement | undefined;

addEventListener('focusin', ({ target }) => {
  const part = target as HTMLElement;
  if (part.closest('main')) lastFocused = part;
});
// A member may have left a field long before a layer opens. The keyboard must not open again.
addEventListener('focusout', ({ relatedTarget }) => {
  if (!relatedTarget) lastFocused = undefined;
});

/**
 * Waits for the heading, and until no layer covers the page. Then moves the focus to it. A question
 * counts as a heading.
 */
export function focusHeading(headingText = preferredText, opener?: HTMLElement): void {
  preferredText = headingText;
  clearTimeout(timer);
  const endsAt = performance.now() + MAX_WAIT_MS;
  let isUncovered = false;
  const findHeading = () => {
    // A layer gives back the focus a moment after it has closed.
    const wasUncovered = isUncovered;
    isUncovered = !document.querySelector('[aria-modal=true]');
    const page = isUncovered && wasUncovered && document.querySelector('main');
    const heading = page && headingOf(page);
    if (heading) announce(page, heading, opener);
    else if (performance.now() < endsAt) timer = setTimeout(findHeading, CHECK_EVERY_MS);
  };
  timer = setTimeout(findHeading);
}

/**
 * When a layer closes, reads out a page that has opened below. On the same page, the focus returns
 * to what opened the layer. The layer can't do that if it opened with the focus in a field.
 */
export function trapFocus(): () => void {
  const opener = lastFocused;
  return () => focusHeading(preferredText, opener);
}

/**
 * Returns the question or the title of the page. Without a title, the first heading counts as one.
 */
function headingOf(page: Element): HTMLElement | undefined {
  const headings = [...page.querySelectorAll<HTMLElement>('h1, h2, h3')];
  const title = headings.find(({ tagName }) => tagName === 'H1') ?? headings[0];
  title?.setAttribute('aria-level', '1');
  return headings.find(({ textContent }) => textContent === preferredText) ?? title;
}

function announce(page: Element, heading: HTMLElement, opener?: HTMLElement): void {
  const text = heading.textContent ?? '';
  // The first page is read from its top anyway.
  const isFirst = announcedText === undefined;
  const isNew = text !== announcedText;
  const focused = document.activeElement;
  const isLost = !focused || focused === document.body;
  announcedText = text;
  document.title = `${text} · Brivano`;
  if (isFirst) return;
  if (!isLost && (!isNew || (page.contains(focused) && focused.matches(KEEPS_FOCUS)))) return;
  if (!isNew && opener) {
    opener.focus();
    if (document.activeElement === opener) return;
  }
  // The same element may already have the focus, from when it had another text.
  heading.blur();
  focusOn(heading);
}

/**
 * Moves the focus to a part of the page. Its label is read out, and the Tab key continues from
 * there.
 */
export function focusPart(container: object): void {
  const part = container as HTMLElement;
  if (document.activeElement !== part) focusOn(part);
  // A new part may be out of sight, because browsers keep what is below it in place.
  part.scrollIntoView({ block: 'nearest' });
}

/** With this `tabIndex`, the part can get the focus, but the Tab key skips it. */
function focusOn(part: HTMLElement): void {
  part.tabIndex = -1;
  part.style.outline = 'none';
  part.focus({ preventScroll: true });
}
