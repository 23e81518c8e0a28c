/** In the browser, the page comes from the backend, except during development. */
export function pageOrigin(): string | undefined {
  return __DEV__ ? undefined : window.location.origin;
}
