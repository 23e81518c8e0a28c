import type { ViewProps } from 'react-native';

let last = 0;

const note = () => {
  last = Date.now();
};

for (const event of ['pointerdown', 'pointerup']) window.addEventListener(event, note, true);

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
