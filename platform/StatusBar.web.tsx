/** A browser keeps its own bars. */
export function DarkStatusBar() {
  return null;
}

export const LightStatusBar = DarkStatusBar;
