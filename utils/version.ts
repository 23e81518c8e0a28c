function partsOf(version: string): number[] {
  return version.split('.').map((part) => Number(part) || 0);
}

/** Compares the first three numbers of two dotted versions: -1, 0 or 1. */
export function compareVer(a: string, b: string): -1 | 0 | 1 {
  const [left, right] = [partsOf(a), partsOf(b)];
  for (let index = 0; index < 3; index++) {
    const difference = (left[index] ?? 0) - (right[index] ?? 0);
    if (difference !== 0) return difference < 0 ? -1 : 1;
  }
  return 0;
}
