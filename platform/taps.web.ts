import type { ViewProps } from 'react-native';

let last = 0;

const note = () => {
  last = Date.now();
};

for (const event of ['pointerdown', 'pointerup']) window.addEventListener(event, note, true);

const HELD = '[data-untouchable]';
/** By the clock of the events themselves, which tell when a finger went down. */
const eventTime = (): number => new Event('').timeStamp;

/** When the last part of the page that took no taps was free again. */
let freedAt = 0;
/** What lay under the finger that went down last, if some part took none then. */
let metHeld: EventTarget | null = null;

new MutationObserver(() => {
  if (!document.querySelector(HELD)) freedAt = eventTime();
}).observe(document, { subtree: true, attributeFilter: [HELD.slice(1, -1)] });

// A slow browser tells of a press late, and then of what is free by now.
window.addEventListener(
  'pointerdown',
  ({ target, timeStamp }) => {
    metHeld = document.querySelector(HELD) ? target : timeStamp < freedAt ? window : null;
  },
  true,
);
window.addEventListener(
  'click',
  (event) => {
    const isByFinger = event.detail > 0;
    if (isByFinger && metHeld && event.target !== metHeld) event.stopPropagation();
    metHeld = null;
  },
  true,
);

export const lastTap = (): number => last;

let deaf: ReturnType<typeof setTimeout> | undefined;

export const ignoreTaps = (ms: number) => {
  clearTimeout(deaf);
  document.body.dataset.untouchable = '';
  deaf = setTimeout(() => delete document.body.dataset.untouchable, ms);
};

export const tapWatch: ViewProps = {};

/** The page's own style sheet does it: pieces inside may have switched touches on for themselves. */
export const UNTOUCHABLE = { dataSet: { untouchable: '' } } as ViewProps;
