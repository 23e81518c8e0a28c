/** In the browser the page's own address is the link that opened the app. */
export const startLink = async (): Promise<string | null> => window.location.href;

/** Another address loads the page afresh. */
export const onLink = (_listener: (url: string) => void) => () => {};
