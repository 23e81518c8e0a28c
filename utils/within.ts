/** The answer if it comes in time, else the stand-in; the work itself goes on. */
export function within<T, U>(work: Promise<T>, ms: number, otherwise: U): Promise<T | U> {
  return new Promise((done, failed) => {
    const timer = setTimeout(() => done(otherwise), Math.max(0, ms));
    work.then(done, failed).finally(() => clearTimeout(timer));
  });
}
