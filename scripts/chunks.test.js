const { spreadCommon } = require('./chunks');

/** A module as the bundler writes it, with what it needs and the files that it may open. */
function moduleText(id, needs, opens = [], size = 0) {
  const paths = Object.fromEntries(opens.map((file, at) => [900 + at, `/${file}`]));
  const written = opens.length > 0 ? JSON.stringify({ ...needs, paths }) : JSON.stringify(needs);
  return `__d(function(){/* ${id} */${' '.repeat(size)}},${id},${written});`;
}

const nameOf = (name) => `_expo/static/js/web/${name}-${'0'.repeat(32)}.js`;

const file = (name, isAsync, ...modules) => ({
  type: 'js',
  filename: nameOf(name),
  source: modules.join('\n'),
  metadata: { isAsync, requires: [nameOf('__common')] },
});

/** The app's start needs module 1; each screen needs 2, and its own. */
function exported(screens, size) {
  const names = Array.from({ length: screens }, (_, at) => `Screen${at}`);
  const files = [
    file('index', false, moduleText(0, [1], [nameOf('Main')])),
    file('__common', false, moduleText(1, []), moduleText(2, [3], [], size), moduleText(3, [])),
    file('Main', true, moduleText(4, [], names.map(nameOf))),
    ...names.map((name, at) => file(name, true, moduleText(10 + at, [2]))),
  ];
  spreadCommon(files);
  const modulesIn = (start) =>
    files
      .filter(({ filename }) => filename.includes(start))
      .map(({ source }) => [...source.matchAll(/\/\* (\d+) \*\//g)].map(([, id]) => Number(id)));
  return { files, modulesIn };
}

test('what only screens share comes with the screens, however many there are', () => {
  for (const screens of [2, 3]) {
    const { modulesIn } = exported(screens);
    expect(modulesIn('__common')).toEqual([[1]]);
    expect(modulesIn('Screen')).toEqual(
      Array.from({ length: screens }, (_, at) => [10 + at, 2, 3]),
    );
  }
});

test('what weighs much is a file of its own, which the address of each screen names', () => {
  const { files, modulesIn } = exported(3, 20_000);
  expect(modulesIn('shared-')).toEqual([[2, 3]]);
  expect(modulesIn('Screen')).toEqual([[10], [11], [12]]);
  const [, , main, ...screens] = files;
  for (const { filename } of screens.slice(0, 3)) {
    expect(main.source).toContain(`"/${filename}#0"`);
  }
});

test('a changed file gets another name, also where it is opened from', () => {
  const { files } = exported(2);
  const [, , main, first] = files;
  expect(first.filename).not.toBe(nameOf('Screen0'));
  expect(main.source).toContain(`"/${first.filename}"`);
});

test('a module that names an optional package which is not there comes along', () => {
  const common = file('__common', false, moduleText(1, [null, 2]), moduleText(2, []));
  const files = [file('index', false, moduleText(0, [1])), common];
  spreadCommon(files);
  expect(common.source).toContain('/* 1 */');
  expect(common.source).toContain('/* 2 */');
});

test('a module with an unknown ending stops the build', () => {
  const strange = moduleText(1, []).replace('[]', '[],"verbose"');
  const files = [file('index', false, moduleText(0, [1])), file('__common', false, strange)];
  expect(() => spreadCommon(files)).toThrow('"verbose"');
});
