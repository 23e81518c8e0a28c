/** The chat hides under the tab bar, so it has to know. */
export const V1_TAB_BAR_HEIGHT = 62;
