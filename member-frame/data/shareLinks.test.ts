/*
 * Checks which shared links carry a referral code. The member's code is put into the shared
 * `figures` before each test, and the mocked share sheet records the text that would have been
 * shared.
 */
import { api } from '@/api/backend';
import { openShareSheet } from '@/platform/share';
import { figures } from '@/services/headerFigures';
import { withCode } from './shareLinks';
import { createSpill, readSpillInbox, shareSpill, shareSpillMessage } from './spills';

jest.mock('@/platform/share', () => ({ openShareSheet: jest.fn(async () => 'shared') }));

beforeEach(() => {
  jest.mocked(openShareSheet).mockClear();
  figures.set({ ...figures.get(), referralCode: 'KARIBU11' });
});

test.each([
  ['https://b.example', '', 'https://b.example?ref=KARIBU11'],
  ['https://b.example/poll/7?from=chat', '', 'https://b.example/poll/7?from=chat&ref=KARIBU11'],
  ['https://b.example/?ref=OTHER', '', 'https://b.example/?ref=OTHER'],
  ['https://b.example/?refid=OTHER', '', 'https://b.example/?refid=OTHER'],
  ['https://b.example', 'CREATOR&1', 'https://b.example?ref=CREATOR%261'],
])('%s with the code "%s" is shared as %s', (address, code, sharedAddress) =>
  expect(withCode(address, code)).toBe(sharedAddress),
);

const LINK = 'https://b.example/spill/t';

test.each([
  ['honest', LINK, `${LINK}?ref=KARIBU11`],
  [undefined, LINK, LINK],
  ['honest', undefined, undefined],
])('a spill of the category %s with the link %s is shared as %s', async (category, link, line) => {
  // The link is the last line of the shared text. `split` returns at least one line, so the
  // expected `undefined` in the last row means that the share sheet wasn't opened at all.
  jest.spyOn(api, 'createSpill').mockResolvedValue({ success: true, share_url: link });
  await shareSpill(await createSpill({ prompt: 'Tell me', category }));
  expect(jest.mocked(openShareSheet).mock.lastCall?.[0].split('\n').at(-1)).toBe(line);
});

test('what is shared from the inbox of a spill doesn’t contain the member’s code', async () => {
  const inbox = { prompt: 'Tell me', share_url: LINK, messages: [] };
  jest.spyOn(api, 'getSpillInbox').mockResolvedValue(inbox);
  await shareSpill(await readSpillInbox('t'));
  await shareSpillMessage('t', 'So near');
  // The calls are joined into one text, which must contain the link twice, each time without a
  // query after it. The `s` flag lets `.` cross the line breaks between them.
  expect(jest.mocked(openShareSheet).mock.calls.join()).toMatch(
    /\/spill\/t(?!\?).*\/spill\/t(?!\?)/s,
  );
});
