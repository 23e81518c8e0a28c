/**
 * Returns the props that tell whether a button is switched on: phones read it out as selected,
 * browsers as pressed. For buttons that can't be switched, `on` is undefined.
 */
export function pressedState(on: boolean | undefined) {
  return { accessibilityState: { selected: on }, 'aria-pressed': on };
}
