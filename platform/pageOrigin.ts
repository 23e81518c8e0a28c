/** The origin that served the app, where there is one. */
export function pageOrigin(): string | undefined {
  return undefined;
}
