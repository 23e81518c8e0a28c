/*
 * Covers how replies from the server are judged and how their values are read. `refusalOf` finds
 * the words of a refusal, and the `require` functions build on it: they return the reply itself or
 * throw. `Refused` means that the server said no, `Unconfirmed` that nobody knows whether the
 * request worked. The readers of JSON values replace a wrong type with a default.
 */
import { Unconfirmed } from './failure';
import { firstFilled, firstPresent, number, records, text } from './json';
import {
  Refused,
  type Reply,
  refusalOf,
  requireReply,
  requireSuccess,
  requireSuccessOr,
} from './reply';

test.each([
  [{ success: true }, undefined],
  [{ success: true, error: '' }, undefined],
  [{}, undefined],
  [null, undefined],
  [{ success: false, error: 'Sold out', message: 'No' }, 'Sold out'],
  [{ success: false, message: 'No' }, 'No'],
  [{ success: false }, ''],
  [{ error: 'wrong_state', message: 'Somebody was faster.' }, 'Somebody was faster.'],
  [{ error: 'wrong_state' }, 'wrong_state'],
  [{ error: { code: 5, message: 'Too late' } }, 'Too late'],
  [{ success: true, error: 'Half done' }, 'Half done'],
])('the refusal in %j is %j', (reply, words) => {
  // "" still means a refusal, only one without words. `undefined` alone means that there is none.
  expect(refusalOf(reply)).toBe(words);
});

test.each([
  [{ success: true }, 'yes', 'yes'],
  [{}, 'yes', 'unconfirmed'],
  [null, 'unconfirmed', 'unconfirmed'],
  [false, 'unconfirmed', 'unconfirmed'],
  [{ success: false, error: 'Sold out' }, 'no', 'no'],
])(
  'the reply %j: requireReply says %s, requireSuccess says %s',
  (reply, replyResult, successResult) => {
    // Turns each outcome into a word. If a function returned another object than the reply, the
    // result would be `false`, which no case expects.
    const resultOf = (read: (reply: Reply | null) => Reply) => {
      try {
        return read(reply as Reply) === reply && 'yes';
      } catch (error) {
        return error instanceof Unconfirmed ? 'unconfirmed' : 'no';
      }
    };
    // {} separates the two functions: it refuses nothing, but doesn't confirm anything either.
    expect([resultOf(requireReply), resultOf(requireSuccess)]).toEqual([
      replyResult,
      successResult,
    ]);
  },
);

test('a refusal contains its code and the whole reply', () => {
  const reply = { error: 'wrong_state', order: { id: 4 } };
  // The server's only reason is a code, so the caller's words become the message.
  expect(() => requireReply(reply, 'That could not be done.')).toThrow(
    new Refused('wrong_state', 'That could not be done.', reply),
  );
  expect(() => requireReply({ error: { code: 'full', message: 'No place left.' } })).toThrow(
    expect.objectContaining({ code: 'full', message: 'No place left.' }),
  );
});

test.each([
  [null, 'Badge not found'],
  [{}, 'Badge not found'],
  [{ success: false }, 'Badge not found'],
  [{ success: false, error: 'not_here' }, 'Badge not found'],
  [{ success: false, error: 'That badge has ended.' }, 'That badge has ended.'],
])('for the reply %j, a page says %j', (reply, words) => {
  // A code such as "not_here" isn't shown to members, but a sentence from the server replaces the
  // page's own words.
  expect(() => requireSuccessOr(reply as Reply, 'Badge not found')).toThrow(words);
});

test('present accepts 0, and filled doesn’t', () => {
  expect(firstPresent(undefined, null, 0, 5)).toBe(0);
  expect(firstFilled(undefined, '', 0, 5)).toBe(5);
});

test.each([
  ['12.50', 12.5],
  [' 7 ', 7],
  ['', -1],
  [' ', -1],
  ['12 KSh', -1],
  [null, -1],
  [true, -1],
  [[], -1],
  [Number.POSITIVE_INFINITY, -1],
])('%j reads as the number %d', (value, read) => {
  // " " needs a check of its own, as `Number(' ')` would be 0.
  expect(number(value, -1)).toBe(read);
});

test('returns defaults for values that aren’t texts or records', () => {
  expect([7, false, null, {}, Number.NaN].map((value) => text(value, '-'))).toEqual([
    '7',
    '-',
    '-',
    '-',
    '-',
  ]);
  // [2] is left out because an array doesn't count as a record.
  expect(records([{ id: 1 }, null, 'x', [2]])).toEqual([{ id: 1 }]);
  expect(records({ id: 1 })).toEqual([]);
});
