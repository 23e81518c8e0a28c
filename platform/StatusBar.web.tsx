/** Browsers control their own bars. */
export function DarkStatusBar() {
  return null;
}

export const LightStatusBar = DarkStatusBar;
