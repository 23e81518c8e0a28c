import type { ViewProps } from 'react-native';

let last = 0;
let deaf: ReturnType<typeof setTimeout> | undefined;

const note = () => {
  last = Date.now();
};

/** When a finger last touched or left the screen. */
export const lastTap = (): number => last;

/** For so many milliseconds a touch presses nothing, wherever it lands. */
export const ignoreTaps = (ms: number) => {
  clearTimeout(deaf);
  deaf = setTimeout(() => {
    deaf = undefined;
  }, ms);
};

/** Whether the last touch began when none counted. It may end later. */
let missed = false;

/** Also for what hears touches by itself, as the phone's own switches do. */
export const ignoresTaps = (): boolean => missed || deaf !== undefined;

/** For the outermost view: all touches are seen there, and can be kept from what they meet. */
export const tapWatch: ViewProps = {
  onTouchStart: note,
  onTouchEndCapture: note,
  onStartShouldSetResponderCapture: (event) => {
    missed = deaf !== undefined;
    // Nothing further in is asked. To take the touch itself would also end a drag of the page.
    if (missed) event.stopPropagation();
    return false;
  },
};

/** What no finger reaches; a touch goes to whatever is behind it. */
export const UNTOUCHABLE: ViewProps = { pointerEvents: 'none' };
