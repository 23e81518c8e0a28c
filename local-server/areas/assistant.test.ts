/*
 * Asks the assistant questions through a signed-in member and checks both its answers and its
 * refusal when turned off. Both tests use the same server, and the second one flips its switch
 * through `/_local`.
 */
import { post } from '@/local-server/testClient';
import { oneServer } from '@/local-server/testServer';

const { server, member } = oneServer('member');

const ask = (question: string, history: unknown = []) =>
  member('/api/v1/assistant/ask', { question, history });

// "Until when?" names no topic, so the earlier question about cancelling decides. "withdraw my
// money" isn't a follow-up and gets the general answer despite that history.
test('the assistant answers with the current data of the server', async () => {
  const { answer } = await ask('How do I use an offer at a shop?');
  const names = server.world.state.market.merchants.map(({ name }) => name);
  expect(names.some((name) => String(answer).includes(name))).toBe(true);
  const about = { role: 'user', content: 'Can I cancel an order?' };
  expect((await ask('Until when?', [about, 7])).answer).toMatch(/until the shop starts/);
  expect((await ask('withdraw my money', [about])).answer).toMatch(/^I can tell you about/);
  expect((await ask('x', 'no list')).ok).toBe(true);
});

test('the assistant refuses questions while it is turned off', async () => {
  await post(server, '/_local', JSON.stringify({ assistant: false }));
  expect(await member('/api/v1/assistant/status')).toEqual({ available: false });
  expect(await ask('Hello?')).toMatchObject({ error: 'not_available' });
});
