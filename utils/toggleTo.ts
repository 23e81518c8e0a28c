/**
 * Sets a switch that the server can only toggle. If another tab has already set it, the first call
 * undoes that, so it is called again. `isOn` reads the new state from the reply.
 */
export async function toggleTo<Reply>(
  shouldBeOn: boolean,
  toggle: () => Promise<Reply>,
  isOn: (reply: Reply) => unknown,
): Promise<Reply> {
  const reply = await toggle();
  return isOn(reply) === !shouldBeOn ? toggle() : reply;
}
