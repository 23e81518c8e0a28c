/** The session's cookie is out of a page's reach: the server ends it. */
export const clearCookies = (): void => {};
