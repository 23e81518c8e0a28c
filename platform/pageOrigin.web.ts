/**
 * In the browser, the backend is the server that the page came from, except during development:
 * that server only has the page.
 */
export function pageOrigin(): string | undefined {
  return __DEV__ ? undefined : window.location.origin;
}
