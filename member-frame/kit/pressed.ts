/**
 * Returns the props that tell whether a button is switched on: phones read it out as selected,
 * browsers as pressed. For buttons that can't be switched, `isOn` is undefined.
 */
export function pressedState(isOn: boolean | undefined) {
  return { accessibilityState: { selected: isOn }, 'aria-pressed': isOn };
}
