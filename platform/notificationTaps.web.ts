/** A browser has none of the app's notifications; the page event stands in for a tap on one. */
export function onNotificationTap(listener: (data: unknown, age: number) => void) {
  const take = (event: Event) => {
    // Tells who sent it that somebody was there to take it.
    event.preventDefault();
    listener((event as CustomEvent).detail, 0);
  };
  window.addEventListener('notification-tap', take);
  return () => window.removeEventListener('notification-tap', take);
}
