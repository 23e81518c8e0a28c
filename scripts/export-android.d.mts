/**
 * Declares an asynchronous call that takes no arguments and yields one string.
 */
export function exportAndroid(): Promise<string>;
