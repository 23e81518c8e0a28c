/** Shown if there is no connection. */
export const UNREACHABLE = 'We could not reach the server. Check your connection and try again.';
