/** The code's own text. `data` is one for people, and a missing `raw` reads "null". */
export const qrText = ({ data, raw }: { data: string; raw?: string | null }): string =>
  raw && raw !== 'null' ? raw : data;
