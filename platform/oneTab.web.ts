/** Does work that no two tabs of a browser may do at the same time; the others wait for their turn. */
export async function inOneTab(name: string, work: () => Promise<void>): Promise<void> {
  // An address without encryption has no locks.
  await (navigator.locks ? navigator.locks.request(name, work) : work());
}
