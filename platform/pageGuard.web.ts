function askBeforeLeaving(event: BeforeUnloadEvent): void {
  event.preventDefault();
  // For browsers from before 2023.
  event.returnValue = true;
}

/** The names of what would be lost. */
const openNames = new Set<string>();

/**
 * As long as something would be lost, pulling the page down doesn't reload it, and the browser asks
 * the member before they close or reload it.
 */
export function guardPage(name: string, isOpen: boolean): void {
  if (isOpen) openNames.add(name);
  else openNames.delete(name);
  const isGuarded = openNames.size > 0;
  for (const { style } of [document.documentElement, document.body]) {
    style.overscrollBehaviorY = isGuarded ? 'none' : '';
  }
  if (isGuarded) window.addEventListener('beforeunload', askBeforeLeaving);
  else window.removeEventListener('beforeunload', askBeforeLeaving);
}
