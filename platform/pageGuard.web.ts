function ask(event: BeforeUnloadEvent): void {
  event.preventDefault();
  // For browsers from before 2023.
  event.returnValue = true;
}

/** What would be lost. */
const guarded = new Set<string>();

/** While anything is, no pull loads the page again, and who closes or reloads it is asked first. */
export function guardPage(what: string, isOpen: boolean): void {
  if (isOpen) guarded.add(what);
  else guarded.delete(what);
  const on = guarded.size > 0;
  for (const { style } of [document.documentElement, document.body]) {
    style.overscrollBehaviorY = on ? 'none' : '';
  }
  if (on) window.addEventListener('beforeunload', ask);
  else window.removeEventListener('beforeunload', ask);
}
