/**
 * Returns how much is done, as a share for a progress bar. If nothing is required, the first step
 * fills the bar.
 */
export const shareOf = (done: number, of: number): number =>
  of > 0 ? done / of : Number(done > 0);
