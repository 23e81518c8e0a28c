import { withoutGaps } from './gaps';

test.each([
  ['One\n\n\nTwo', 'One\n\n\nTwo'],
  [`One${'\n'.repeat(4_000)}  Two`, 'One\n\n\n  Two'],
  // Lines of spaces and invisible characters look empty too.
  ['One\n \n\u200b\n\r\n\u3164\nTwo', 'One\n \n\u200b\nTwo'],
  [undefined, ''],
])('%j is shown as %j', (text, shown) => expect(withoutGaps(text)).toBe(shown));
