/**
 * Keeps the rows that hold the typed text in one of their words, and the groups that still have
 * rows. Capitals and surrounding blanks don't count; without a text everything stays.
 */
export function searchGroups<Group extends { rows: readonly unknown[] }>(
  groups: readonly Group[],
  typed: string,
  wordsOf: (row: Group['rows'][number]) => readonly string[],
): Group[] {
  const query = typed.trim().toLowerCase();
  const matches = (row: unknown) =>
    wordsOf(row).some((words) => words.toLowerCase().includes(query));
  return groups
    .map((group) => ({ ...group, rows: group.rows.filter(matches) }))
    .filter((group) => group.rows.length > 0);
}
