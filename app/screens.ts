import type { NOT_BUILT } from './notBuilt';

/** Every screen that is built; its module is loaded when it is first shown. */
export const SCREENS = {
  V1AllScreens: () => import('../screens/directory/AllScreens'),
};

export type ScreenName = keyof typeof SCREENS | (typeof NOT_BUILT)[number];
