/**
 * Returns the part that is done, for a progress bar. If nothing is required, anything is enough.
 */
export const shareOf = (done: number, of: number): number =>
  of > 0 ? done / of : Number(done > 0);
