/** What a visitor reads when the line is down. */
export const UNREACHABLE = 'We could not reach the server. Check your connection and try again.';
