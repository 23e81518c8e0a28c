/** A page can't delete the session's cookie. The server does that. */
export const clearCookies = (): void => {};
