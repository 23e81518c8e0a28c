import type { ViewProps } from 'react-native';

let last = 0;

const note = () => {
  last = Date.now();
};

/** When a finger last touched or left the screen. */
export const lastTap = (): number => last;

/** For the outermost view: all touches are seen there. */
export const tapWatch: ViewProps = { onTouchStart: note, onTouchEndCapture: note };

/** What no finger reaches; a touch goes to whatever is behind it. */
export const UNTOUCHABLE: ViewProps = { pointerEvents: 'none' };
