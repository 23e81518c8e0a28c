/** @jest-environment node */
import { RouteFinder } from './routes';

test.each([
  ['/a/b', '/a/b'],
  ['/a/:id/b', '/a/:name/b'],
])('two areas cannot both have a route for %s', (one, other) => {
  expect(() => new RouteFinder([{ [one]: 1 }, { [other]: 2 }])).toThrow('Two routes');
  expect(() => new RouteFinder([{ [one]: 1 }, { [`${other}/c`]: 2 }])).not.toThrow();
});
