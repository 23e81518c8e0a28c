/**
 * In the browser the backend is the server that the page came from; only the development server
 * serves the page alone.
 */
export function pageOrigin(): string | undefined {
  return __DEV__ ? undefined : window.location.origin;
}
