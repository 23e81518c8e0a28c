/** In the browser, a page event replaces the tap on a notification. */
export function onNotificationTap(listener: (data: unknown, age: number) => void) {
  const handleTap = (event: Event) => {
    // Tells the sender that the event was handled.
    event.preventDefault();
    listener((event as CustomEvent).detail, 0);
  };
  window.addEventListener('notification-tap', handleTap);
  return () => window.removeEventListener('notification-tap', handleTap);
}
