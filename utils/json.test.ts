import { readJson } from './json';

test.each([
  ['{"name":"Ben\u202e","score":19}', { name: 'Ben', score: 19 }],
  // Some servers escape the characters.
  ['{"name":"\\u202E\\u2066Ben"}', { name: 'Ben' }],
  // A member may write about the escape itself.
  ['{"text":"\\\\u202e"}', { text: '\\u202e' }],
  ['{"name":"حسن"}', { name: 'حسن' }],
  ['{"name":"Ben', undefined],
])('%s is read as %j', (content, value) => expect(readJson(content)).toEqual(value));
