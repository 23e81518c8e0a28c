/** Tells that a button is switched on: phones read it out as selected, browsers as pressed. */
export function pressedState(on: boolean) {
  return { accessibilityState: { selected: on }, 'aria-pressed': on };
}
