import { withoutGaps } from './gaps';

test.each([
  ['One\n\n\nTwo', 'One\n\n\nTwo'],
  [`One${'\n'.repeat(4_000)}  Two`, 'One\n\n\n  Two'],
  // Lines of spaces and invisible characters look empty too.
  ['One\n \n\u200b\n\r\n\u3164\nTwo', 'One\n \n\u200b\nTwo'],
  ['One\n\u034f\n\u{e0020}\n\u2063\nTwo', 'One\n\u034f\n\u{e0020}\nTwo'],
  // Texts of many short lines are as tall as empty ones.
  ['.\n'.repeat(2_000), `${'.\n'.repeat(249)}.${' .'.repeat(1_750)} `],
  // The accents of one message could cover the others.
  [`e${'\u0301'.repeat(4_000)}!`, `e${'\u0301'.repeat(8)}!`],
  ['👩🏽‍🚀 1️⃣ สวัสดีครับ', '👩🏽‍🚀 1️⃣ สวัสดีครับ'],
  [undefined, ''],
])('%j is shown as %j', (text, shownText) => expect(withoutGaps(text)).toBe(shownText));
