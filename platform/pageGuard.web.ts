function ask(event: BeforeUnloadEvent): void {
  event.preventDefault();
  // For browsers from before 2023.
  event.returnValue = true;
}

/** While it is on, no pull loads the page again, and who closes or reloads it is asked first. */
export function guardPage(on: boolean): void {
  for (const { style } of [document.documentElement, document.body]) {
    style.overscrollBehaviorY = on ? 'none' : '';
  }
  if (on) window.addEventListener('beforeunload', ask);
  else window.removeEventListener('beforeunload', ask);
}
