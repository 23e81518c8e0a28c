import { ROUTES } from '../app/routes';
import type { ScreenRow } from '../app/routes/row';
import { KEYS } from '../e2e/keys';
import { VISITS } from '../e2e/visits';

const rows = Object.entries(ROUTES as Record<string, Partial<ScreenRow>>);

test('journeys visit every screen of the route table', () => {
  expect([...KEYS].sort()).toEqual(Object.keys(ROUTES).sort());
});

test.each(rows.flatMap(([key, { tells }]) => (tells ? [[key, tells.of]] : [])))(
  '%s stays when it is opened with what it tells of',
  (key = '', param = '') => expect(VISITS[key]).toHaveProperty(param),
);
