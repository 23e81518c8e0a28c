/** @jest-environment node */
import { record, records } from '../../utils/json';
import { quietWorld } from '../testWorld';

test('nobody pays the exam of one app for the badge of another that is not open yet', () => {
  const { ask } = quietWorld();
  const exams = (slug: string) => {
    const { course } = ask(11, '/api/courses/:slug', {}, { slug });
    return records(record(course).user_stages).map(({ certId }) => certId);
  };
  expect(exams('car-wash')).toEqual([4, 5, 6]);
  expect(exams('point-of-sale')).toEqual([4, 5, 0]);
});
