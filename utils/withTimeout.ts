/**
 * Returns the result of `work` if it is ready in time, and `otherwise` if not. The work itself
 * continues.
 */
export function withTimeout<T, U>(work: Promise<T>, ms: number, otherwise: U): Promise<T | U> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => resolve(otherwise), Math.max(0, ms));
    work.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
