/**
 * Tells whether a button is switched on: phones read it out as selected, browsers as pressed. One
 * that can't be switched gives nothing.
 */
export function pressedState(on: boolean | undefined) {
  return { accessibilityState: { selected: on }, 'aria-pressed': on };
}
