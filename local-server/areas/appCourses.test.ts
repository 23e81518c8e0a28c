/** @jest-environment node */

import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';

test('an app that is not open yet has no exam of its own to pay for', () => {
  const { ask } = quietWorld();
  const exams = (slug: string) => {
    const { course } = ask(11, '/api/courses/:slug', {}, { slug });
    return records(record(course).user_stages).map(({ certId }) => certId);
  };
  expect(exams('car-wash')).toEqual([4, 5, 6]);
  // The last stage has id 0 in place of 6, while the two before it keep the exams that they share
  // with the open app.
  expect(exams('point-of-sale')).toEqual([4, 5, 0]);
});
