/** The words of what was thrown; empty when it has none. */
export function messageOf(failure: unknown): string {
  return failure instanceof Error ? failure.message : '';
}
