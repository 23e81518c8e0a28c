/** @jest-environment node */

import { signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { records } from '@/utils/json';

const { server, pass } = newServer();

it('keeps a session that is used at least once a month', async () => {
  const ask = await signInAs(server, 'member');
  const passDays = (count: number) => pass(count * 86_400_000);
  // The three steps add up to 75 days, so the session only lasts because each request extends it.
  for (let month = 0; month < 3; month += 1) {
    await passDays(25);
    expect(await ask('/api/profile/me')).toMatchObject({ id: 11 });
  }
  // This time nothing is asked for 31 days, and the session ends.
  await passDays(31);
  await expect(ask('/api/profile/me')).rejects.toThrow('Session expired');
});

it('lets members end their other sessions, but nobody else’s', async () => {
  const [ask, otherPhone, friend] = [
    await signInAs(server, 'member'),
    await signInAs(server, 'member'),
    await signInAs(server, 'friend'),
  ];
  const readSessions = async () => records((await ask('/settings/sessions')).sessions);
  // The asking session comes first, although the other phone signed in later. The expired session
  // from the test above is no longer listed.
  const [thisSession, otherSession, ...moreSessions] = await readSessions();
  expect(moreSessions).toEqual([]);
  expect([thisSession?.is_current, otherSession?.is_current]).toEqual([true, false]);

  const revokeParams = { session_id: otherSession?.id };
  // The friend's reply doesn't matter here. What counts is that the other phone can still ask
  // afterwards.
  await friend('/settings/sessions/revoke', revokeParams);
  expect(await otherPhone('/api/profile/me')).toMatchObject({ id: 11 });
  expect(await ask('/settings/sessions/revoke', revokeParams)).toEqual({ success: true });
  await expect(otherPhone('/api/profile/me')).rejects.toThrow('Session expired');
  expect(await readSessions()).toEqual([thisSession]);
  // Members can't end the session that they are using in this way.
  expect(await ask('/settings/sessions/revoke', { session_id: thisSession?.id })).toMatchObject({
    success: false,
  });
});
