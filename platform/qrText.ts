/**
 * Returns the exact text of a code. `data` is a version for display, and a missing `raw` is the
 * text "null".
 */
export const qrText = ({ data, raw }: { data: string; raw?: string | null }): string =>
  raw && raw !== 'null' ? raw : data;
