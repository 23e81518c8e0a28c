import { readJson } from './json';

test.each([
  ['{"name":"Ben\u202e","score":19}', { name: 'Ben', score: 19 }],
  // As some servers write it.
  ['{"name":"\\u202E\\u2066Ben"}', { name: 'Ben' }],
  // A member who writes about the sign itself.
  ['{"text":"\\\\u202e"}', { text: '\\u202e' }],
  ['{"name":"حسن"}', { name: 'حسن' }],
  ['{"name":"Ben', undefined],
])('%s is read as %j', (content, read) => expect(readJson(content)).toEqual(read));
