/** In the browser the backend is the server that the page came from. */
export function pageOrigin(): string | undefined {
  return window.location.origin;
}
