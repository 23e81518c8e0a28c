/**
 * Tries spreadCommon and numberModules on small hand-made bundles. The helpers build an array of
 * files in the bundler's form, and spreadCommon changes that array and its entries in place, so
 * the tests read the files again after the call instead of a result. Modules are found back by the
 * id that stands as a comment in their text, and weight is made with spaces. Files are found by a
 * part of their name, because the ending may change with the content.
 */
const { numberModules, spreadCommon } = require('./chunks');

/** A module as the bundler writes it, with what it needs and the files that it may open. */
function moduleText(id, needs, opens = [], size = 0) {
  const paths = Object.fromEntries(opens.map((file, at) => [900 + at, `/${file}`]));
  // Spreading an array into an object turns its indexes into keys: needs [1] with one file to open
  // becomes {"0":1,"paths":{"900":"/..."}}. With nothing to open, the plain array stays.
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
  // Gives one list of ids for each matching file, so [[1]] means a single file that holds module
  // 1.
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
    // The screens do not name module 3; it comes along because 2 needs it.
    expect(modulesIn('Screen')).toEqual(
      Array.from({ length: screens }, (_, at) => [10 + at, 2, 3]),
    );
  }
});

test('what weighs much is a file of its own, which the address of each screen names', () => {
  const { files, modulesIn } = exported(3, 20_000);
  expect(modulesIn('shared-')).toEqual([[2, 3]]);
  expect(modulesIn('Screen')).toEqual([[10], [11], [12]]);
  // The new shared file is added at the end of the array, so it follows the three screens as
  // screens[3].
  const [, , main, ...screens] = files;
  const [, digits] = /shared-(\w+)\.js/.exec(screens[3].filename);
  for (const { filename } of screens.slice(0, 3)) {
    expect(main.source).toContain(`"/${filename}#${digits}"`);
  }
});

test('a changed word costs members its own file and the small ones that name it', () => {
  const release = (word) => {
    const screens = ['Home', 'Shop'].map(nameOf);
    // Two modules are padded with 100,000 spaces, which makes index and Main heavy, while the word
    // stands in the small Shop file.
    const files = [
      file('__expo-metro-runtime', false),
      file('index', false, moduleText(0, [], [nameOf('Main')]), moduleText(1, [], [], 100_000)),
      file('__common', false, moduleText(2, [])),
      file('Main', true, moduleText(3, [], [], 100_000), moduleText(4, [], screens)),
      file('Home', true, moduleText(5, [])),
      file('Shop', true, moduleText(6, []).replace('6 */', `6 */"${word}"`)),
    ];
    files[1].source += '\n__r(0);';
    spreadCommon(files);
    return new Map(files.map(({ filename, source }) => [filename, source]));
  };
  const [before, after] = [release('Buy'), release('Order')];
  const changed = [...after.keys()].filter((name) => !before.has(name));
  const names = changed.map((name) => /([^/]+)-\w{8}\.js$/.exec(name)?.[1]);
  // The Map keeps the order of the files, so the three names come in this order. index and Main
  // are absent because their names stayed the same.
  expect(names).toEqual(['__expo-metro-runtime', 'Shop', 'shared']);
  // What is named is there, by the whole way from the start.
  const [start, shop, opened] = changed.map((name) => after.get(name));
  const [main] = [...after.keys()].filter((name) => name.includes('/Main-'));
  // The runtime names Main together with the digits of the shared file, and the shared file names
  // the new Shop.
  expect(start).toContain(`"/${main}#${/(\w+)\.js$/.exec(changed[2])[1]}"`);
  expect(opened).toContain(`"/${changed[1]}"`);
  expect(shop).toContain('Order');
});

test('a new module leaves the numbers of the others as they are', () => {
  const numbered = (...paths) => {
    const numberOf = numberModules('/app');
    return paths.map((path) => numberOf(path));
  };
  const [react, home, shop] = numbered('/app/node_modules/react', '/app/Home.ts', '/app/Shop.ts');
  expect(new Set([react, home, shop]).size).toBe(3);
  const later = numbered('/app/New.ts', '/app/Shop.ts', '/app/node_modules/react', '/app/Home.ts');
  expect(later.slice(1)).toEqual([shop, react, home]);
});

test('a module that names an optional package which is not there comes along', () => {
  // null stands where the number of the absent package would be. Module 2 comes after it, so the
  // search has to go on past null.
  const common = file('__common', false, moduleText(1, [null, 2]), moduleText(2, []));
  const files = [file('index', false, moduleText(0, [1])), common];
  spreadCommon(files);
  expect(common.source).toContain('/* 1 */');
  expect(common.source).toContain('/* 2 */');
});

test('a module with an unknown ending stops the build', () => {
  // The first [] is the list of needs, so the text now ends in ,1,[],"verbose");
  const strange = moduleText(1, []).replace('[]', '[],"verbose"');
  const files = [file('index', false, moduleText(0, [1])), file('__common', false, strange)];
  expect(() => spreadCommon(files)).toThrow('"verbose"');
});
