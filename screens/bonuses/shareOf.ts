/**
 * Returns how much is done, as a share for a progress bar. If nothing is required, the first step
 * fills the bar.
 */
export const shareOf = (done: number, total: number): number =>
  total > 0 ? done / total : Number(done > 0);
