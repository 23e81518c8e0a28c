/** Returns the origin that the web app came from, or undefined on a phone. */
export function pageOrigin(): string | undefined {
  return undefined;
}
