/** In the browser the page's own address is the link that opened the app. */
export const startLink = async (): Promise<string | null> => window.location.href;

/** Another address loads the page afresh. */
export const onLink = (_listener: (url: string) => void) => () => {};

/** A browser has none of the app's notifications; the page event stands in for a tap on one. */
export function onNotificationTap(listener: (data: unknown, postedAt: unknown) => void) {
  const take = (event: Event) => {
    // Tells who sent it that somebody was there to take it.
    event.preventDefault();
    listener((event as CustomEvent).detail, Date.now());
  };
  window.addEventListener('notification-tap', take);
  return () => window.removeEventListener('notification-tap', take);
}
