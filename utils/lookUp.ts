/**
 * Returns the entry for a word that somebody else has sent, or `undefined` if the table has none.
 * `table[word]` would find functions for some words, such as "constructor".
 */
export const lookUp = <T>(table: Readonly<Record<string, T>>, word: string): T | undefined =>
  Object.hasOwn(table, word) ? table[word] : undefined;
