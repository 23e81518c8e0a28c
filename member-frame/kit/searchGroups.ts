/**
 * Keeps the rows that contain the typed text, and the groups that still have rows. Ignores case and
 * surrounding spaces. Without a text, everything stays.
 */
export function searchGroups<Group extends { rows: readonly unknown[] }>(
  groups: readonly Group[],
  typed: string,
  wordsOf: (row: Group['rows'][number]) => readonly string[],
): Group[] {
  const query = typed.trim().toLowerCase();
  const isMatch = (row: unknown) =>
    wordsOf(row).some((words) => words.toLowerCase().includes(query));
  return groups
    .map((group) => ({ ...group, rows: group.rows.filter(isMatch) }))
    .filter((group) => group.rows.length > 0);
}
