/** The words of what was thrown; empty when it has none. */
export function messageOf(failure: unknown): string {
  return failure instanceof Error ? failure.message : '';
}

/** No answer came, so nobody here knows whether the server did what it was asked. */
export class Unanswered extends Error {
  override name = 'Unanswered';
}
