import type { NOT_BUILT } from './notBuilt';

/** Every screen that is built; its module is loaded when it is first shown. */
export const SCREENS = {};

export type ScreenName = keyof typeof SCREENS | (typeof NOT_BUILT)[number];
