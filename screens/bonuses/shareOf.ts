/** How much of it is done, for a bar. Where nothing is asked for, anything is all of it. */
export const shareOf = (done: number, of: number): number =>
  of > 0 ? done / of : Number(done > 0);
