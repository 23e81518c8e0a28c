/*
 * Enforces the layering of the source folders and checks the paths named in three Markdown pages.
 * A pattern pulls import names out of the source texts, and `mayImport` judges each against the
 * importing file's row in `ROWS`, so the order of the rows is the rule itself. One test applies
 * this to the real sources, and a table of examples pins down the judgement. The last test looks
 * up paths from the pages on disk.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { sourcesIn } from './sources';

/**
 * A file may import from its own folder and from the rows below, but not from other folders in its
 * row.
 */
const ROWS = [
  ['app'],
  ['screens/<area>', 'member-frame/chrome'],
  ['member-frame/cards'],
  ['member-frame/data'],
  ['member-frame/kit'],
  ['services'],
  ['api'],
  ['platform'],
  ['modules'],
  ['theme', 'utils', 'assets'],
];

/** The local server isn't part of the app, and may only import from these. */
const SERVER = ['local-server', 'utils', 'package.json'];

/**
 * The packages that every folder may import. Only the folders in `ANY_PACKAGE` may import others.
 */
const PACKAGES = ['react', 'react-native', 'react-native-safe-area-context'];
const ANY_PACKAGE = ['local-server', 'platform', 'modules'];

/**
 * The first form needs the name at the end of a line, so an import spread over several lines is
 * found by its last one. The others cover bare imports and `import()` or `require()` calls.
 */
const IMPORT = /\bfrom '([^']+)';$|^import '([^']+)'|\b(?:import|require)\('([^']+)'\)/gm;

/**
 * The added slashes compare whole folder names: `utils/link` is in `utils`, but `utilsOld/link`
 * isn't. A path also counts as being in itself, as `package.json` needs.
 */
const isIn = (path: string, folder: string) => `${path}/`.startsWith(`${folder}/`);

function mayImport(file: string, name: string) {
  const [top = '', next] = file.split('/');
  const isTest = /\.test\.|\/testing\//.test(file);
  // The same folder, and those in it.
  if (name.startsWith('./')) return true;
  // A name without `@/` counts as a package, so a path with `../` is refused too, except in tests
  // and the `ANY_PACKAGE` folders.
  if (!name.startsWith('@/')) {
    const allowed = [...PACKAGES, ...(top === 'api' ? ['socket.io-client'] : [])];
    return isTest || ANY_PACKAGE.includes(top) || allowed.includes(name);
  }
  const path = name.slice(2);
  if (top === 'local-server') return SERVER.some((folder) => isIn(path, folder));
  // Areas are told apart by their second part: `screens/chat/Inbox.tsx` belongs to `screens/chat`,
  // looked up as `screens/<area>`. For a lower row that placeholder is dropped, so `app` may
  // import from any area.
  const folder = top === 'screens' || top === 'member-frame' ? `${top}/${next}` : top;
  const row = ROWS.findIndex((names) =>
    names.includes(folder.replace(/^screens.*/, 'screens/<area>')),
  );
  const below = ROWS.slice(row + 1).flat();
  if (isTest) below.push('local-server', 'app.config.js');
  return [folder, ...below].some((one) => isIn(path, one.replace('/<area>', '')));
}

const importsOf = (top: string) =>
  sourcesIn(top).flatMap(({ file, text }) =>
    [...text.matchAll(IMPORT)].map((match) => ({
      file,
      name: match.slice(1).find(Boolean) ?? '',
    })),
  );

const tops = new Set([...ROWS.flat(), 'local-server'].map((folder) => folder.split('/')[0] ?? ''));

test.each([...tops].filter((top) => top !== 'assets'))(
  '%s only imports from the rows below',
  (top) => {
    const imports = importsOf(top);
    expect(imports.length).toBeGreaterThan(0);
    expect(imports.filter(({ file, name }) => !mayImport(file, name))).toEqual([]);
  },
);

test.each([
  ['screens/merchant/apply/steps/Photos.tsx', '@/screens/staff/Page', false],
  ['screens/merchant/apply/steps/Photos.tsx', '@/screens/merchant/shop/Page', true],
  ['screens/chat/Inbox.tsx', '@/local-server/start', false],
  ['screens/chat/Inbox.tsx', 'react-native-maps', false],
  ['screens/chat/Inbox.tsx', '@/member-frame/chrome/Header', false],
  ['member-frame/kit/List.tsx', '@/member-frame/data/orders', false],
  ['app/screenTable/chat.ts', '@/screens/chat/Inbox', true],
  ['local-server/areas/chat.ts', '@/api/chat', false],
])('%s and %s: %s', (file, name, isAllowed) => {
  expect(mayImport(file, name)).toBe(isAllowed);
});

test.each([
  ['README.md', 'assets/readme.png'],
  ['CONTRIBUTING.md', 'local-server/areas/pools/schedule.ts'],
  ['BACKEND.md', 'member-frame/data/topups.ts'],
])('%s only names files and folders that exist', (page, example) => {
  const root = join(__dirname, '..');
  const text = readFileSync(join(root, page), 'utf8');
  const named = text.matchAll(/`([\w-]+(?:\/[\w.-]+)+)\/?`|\]\((?!http)([\w./-]+)/g);
  const paths = [...named].map(([, path, link]) => path ?? link ?? '');
  const places = [root, ...['member-frame', 'local-server'].map((folder) => join(root, folder))];
  const isThere = (path: string) =>
    places.some((place) => ['', '.ts', '.tsx'].some((end) => existsSync(join(place, path + end))));
  // Fails if the pattern no longer finds paths, which would otherwise leave the next check with an
  // empty list.
  expect(paths).toContain(example);
  expect(paths.filter((path) => !isThere(path))).toEqual([]);
});
