function ask(event: BeforeUnloadEvent): void {
  event.preventDefault();
  // For browsers from before 2023.
  event.returnValue = true;
}

/** The names of what would be lost. */
const guarded = new Set<string>();

/**
 * As long as something would be lost, pulling the page down doesn't reload it, and the browser asks
 * the member before they close or reload it.
 */
export function guardPage(what: string, isOpen: boolean): void {
  if (isOpen) guarded.add(what);
  else guarded.delete(what);
  const isOn = guarded.size > 0;
  for (const { style } of [document.documentElement, document.body]) {
    style.overscrollBehaviorY = isOn ? 'none' : '';
  }
  if (isOn) window.addEventListener('beforeunload', ask);
  else window.removeEventListener('beforeunload', ask);
}
