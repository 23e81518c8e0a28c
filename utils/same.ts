/** Returns whether two lists contain the same items in the same order. */
export function sameItems(list: readonly unknown[], other: readonly unknown[]): boolean {
  return list.length === other.length && list.every((one, index) => Object.is(one, other[index]));
}

/** Returns whether two values from the server have the same content. */
export function sameContent(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  if (!isObject(one) || !isObject(other) || Array.isArray(one) !== Array.isArray(other)) {
    return false;
  }
  const keys = Object.keys(one);
  return (
    keys.length === Object.keys(other).length &&
    keys.every((key) => Object.hasOwn(other, key) && sameContent(one[key], other[key]))
  );
}

/** Applies the changes between `before` and `after` to the current value. */
export function withChanges<T>(current: T, before: T, after: T): T {
  if (sameContent(before, after)) return current;
  if (sameContent(before, current)) return after;
  if (isTexts(current) && isTexts(before) && isTexts(after)) {
    return withListChanges(current, before, after) as T;
  }
  if (!isObject(current) || !isObject(before) || !isObject(after) || Array.isArray(after)) {
    return after;
  }
  const remainingEntries = Object.entries(current).filter(
    ([key]) => key in after || !(key in before),
  );
  const changedEntries = Object.entries(after).map(([key, value]) => [
    key,
    withChanges(current[key], before[key], value),
  ]);
  return Object.fromEntries([...remainingEntries, ...changedEntries]) as T;
}

/**
 * Adds and removes only what has changed between `before` and `after`, and keeps the rest of the
 * current list.
 */
function withListChanges(current: Texts, before: Texts, after: Texts): Texts {
  const remaining = current.filter((one) => after.includes(one) || !before.includes(one));
  const added = after.filter((one) => !before.includes(one) && !current.includes(one));
  return [...remaining, ...added];
}

type Texts = readonly string[];

const isTexts = (value: unknown): value is Texts =>
  Array.isArray(value) && value.every((one) => typeof one === 'string');

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;
