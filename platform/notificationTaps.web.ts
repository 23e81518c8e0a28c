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
