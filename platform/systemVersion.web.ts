/**
 * Returns the empty text for an unknown version in every browser.
 */
export const systemVersion = (): string => '';
