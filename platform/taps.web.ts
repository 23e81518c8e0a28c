import type { ViewProps } from 'react-native';

let last = 0;

const note = () => {
  last = Date.now();
};

for (const event of ['pointerdown', 'pointerup']) window.addEventListener(event, note, true);

export const lastTap = (): number => last;

export const tapWatch: ViewProps = {};

/** The page's own style sheet does it: pieces inside may have switched touches on for themselves. */
export const UNTOUCHABLE = { dataSet: { untouchable: '' } } as ViewProps;
