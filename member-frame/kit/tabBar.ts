/**
 * Holds one fixed height, 62, for other layouts to share.
 */
export const V1_TAB_BAR_HEIGHT = 62;
