/** The chat hides under the tab bar, so it has to know. */
export const TAB_BAR_HEIGHT = 62;
