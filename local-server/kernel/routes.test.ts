/** @jest-environment node */
import { RouteFinder } from './routes';

test.each([
  ['/a/b', '/a/b'],
  ['/a/:id/b', '/a/:name/b'],
])('two areas cannot both have a route for %s', (path, otherPath) => {
  // `/a/:id/b` and `/a/:name/b` both shrink to `/a/:/b`, so renaming a variable part doesn't make
  // a route distinct.
  expect(() => new RouteFinder([{ [path]: 1 }, { [otherPath]: 2 }])).toThrow('Two routes');
  expect(() => new RouteFinder([{ [path]: 1 }, { [`${otherPath}/c`]: 2 }])).not.toThrow();
});
