/**
 * Brings a switch to where it is wanted when the server only knows how to change it: what another
 * tab has done already would be undone, and is done again. `isOn` tells how it stands after a reply.
 */
export async function toggleTo<Reply>(
  wanted: boolean,
  toggle: () => Promise<Reply>,
  isOn: (reply: Reply) => unknown,
): Promise<Reply> {
  const reply = await toggle();
  return isOn(reply) === !wanted ? toggle() : reply;
}
