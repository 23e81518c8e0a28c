/** In the browser, the page's own address is the link that opened the app. */
export const getStartLink = async (): Promise<string | null> => window.location.href;

/** Not needed in the browser: another address loads the app again. */
export const onLink = (_listener: (url: string) => void) => () => {};
