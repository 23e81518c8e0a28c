import { mergeMessages, withClientIds } from './chatHistory';

jest.mock('@/api/chat');

const message = (id: number, clientMessageId = `c${id}`, status = '') => {
  return { id, clientMessageId, status, mine: true, text: '', at: 0 };
};
const ids = (list: { id: number }[]) => list.map(({ id }) => id);

test.each([
  ['a first page', [], [1, 2], [1, 2]],
  ['an older page', [5, 6], [3, 4], [3, 4, 5, 6]],
  ['a page that overlaps', [3, 4, 5], [4, 5, 6, 7], [3, 4, 5, 6, 7]],
  ['a page that lacks deleted messages', [3, 4, 5, 6], [3, 5], [3, 5, 6]],
  ['an empty page', [3, 4], [], [3, 4]],
  ['a page while messages are waiting', [3, -90, -95], [3, 4], [3, 4, -90, -95]],
])('merges %s', (_what, listedIds, pageIds, mergedIds) => {
  const list = (messageIds: number[]) => messageIds.map((id) => message(id));
  expect(ids(mergeMessages(list(listedIds), list(pageIds)))).toEqual(mergedIds);
});

test('also removes messages that were deleted at the beginning or end of a page', () => {
  const list = (messageIds: number[]) => messageIds.map((id) => message(id));
  const listed = list([2, 3, 4, 5, 8, -90]);
  expect(ids(mergeMessages(listed, list([3, 4]), 0, 5))).toEqual([3, 4, 8, -90]);
  expect(ids(mergeMessages(listed, [], 0, 5))).toEqual([8, -90]);
});

test('uses the newer copy, and shows a waiting message that has arrived only once', () => {
  const listed = [message(3, 'c3', 'sent'), message(-90, 'c_lost')];
  const page = [message(3, 'c3', 'read'), message(4, 'c_lost', 'sent')];
  expect(mergeMessages(listed, page)).toEqual(page);
});

test("doesn't replace a waiting message with another member's", () => {
  const waiting = message(-90, 'c_mine');
  const other = { ...message(4, 'c_mine'), mine: false };
  expect(mergeMessages([waiting], [other])).toEqual([other, waiting]);
});

test('does not take the copy of a text for the next one with the same words', () => {
  const text = (id: number, clientMessageId?: string) => ({
    id,
    clientMessageId,
    mine: true,
    text: 'Sawa',
    at: 0,
    mayFollow: id < 0 ? 3 : undefined,
  });
  const [, second] = mergeMessages([text(-90, 'c_1'), text(-80, 'c_2')], [text(4, 'c_1')]);
  // When the chat is opened again, only the second text is waiting, and the history has no names.
  expect(withClientIds([text(4)], [second as ReturnType<typeof text>])).toEqual([text(4)]);
});
