/**
 * Keeps the rows that contain the typed text, and the groups that still have rows. Ignores case and
 * surrounding spaces. Without a text, everything stays.
 */
export function searchGroups<Group extends { rows: readonly unknown[] }>(
  groups: readonly Group[],
  search: string,
  textsOf: (row: Group['rows'][number]) => readonly string[],
): Group[] {
  const query = search.trim().toLowerCase();
  const isMatch = (row: unknown) => textsOf(row).some((text) => text.toLowerCase().includes(query));
  return groups
    .map((group) => ({ ...group, rows: group.rows.filter(isMatch) }))
    .filter((group) => group.rows.length > 0);
}
