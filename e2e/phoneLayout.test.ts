/*
 * Opens the app's screens on a simulated phone and expects no layout or keyboard problems. Each
 * account gets one test with one phone that goes through its screens in turn, so a screen is
 * opened in the state that the earlier ones left. The last test repeats the keyboard check on two
 * screens with texts at twice the size.
 */
import { expect, test } from './app';
import { KEY_GROUPS } from './keys';
import { sessionOf } from './page';
import { androidBundle, startPhone } from './phone';
import { keyboardProblems, problemsOf } from './phoneProblems';
import { VISITS } from './visits';

for (const { account, keys } of KEY_GROUPS) {
  test(`lays out the ${account} ${keys[0]} and the screens after it on a small phone`, async ({
    local: { server },
    request,
  }) => {
    const phone = startPhone(await androidBundle(), server.url, await sessionOf(request, account));
    // Polls, because the app starts on its own time; the first screen is opened only once this
    // name shows.
    await expect.poll(phone.text).toContain('Mama Zawadi Kitchen');
    // Collected over all screens, so that one run lists every problem instead of ending at the
    // first.
    const problems: string[] = [];
    for (const key of keys) {
      // A screen with an entry in `VISITS` is opened twice, first without parameters and then with
      // them.
      for (const params of VISITS[key] ? [{}, VISITS[key]] : [{}]) {
        phone.open(key, params);
        await phone.settle();
        const hasFailed = phone.text().includes('This screen could not be shown');
        const pageProblems = [
          ...(hasFailed ? ['fails'] : []),
          ...problemsOf(phone.layout()),
          ...(await keyboardProblems(phone)),
        ];
        problems.push(...pageProblems.map((problem) => `${key}: ${problem}`));
      }
    }
    expect([...problems, ...phone.problems]).toEqual([]);
  });
}

test('shows the field above the keyboard in the largest text', async ({
  local: { server },
  request,
}) => {
  const session = await sessionOf(request, 'member');
  const phone = startPhone(await androidBundle(), server.url, session, { textScale: 2 });
  await phone.settle();
  for (const key of ['topup', 'tasks-marketplace']) {
    phone.open(key);
    await phone.settle();
    // The second argument puts the screen's name into the failure message.
    expect(await keyboardProblems(phone), key).toEqual([]);
  }
});
