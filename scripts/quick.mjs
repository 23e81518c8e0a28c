// npm run quick: format, lint and types, and the tests that stand beside what has changed since main.
import { readdirSync, readFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { run } from './setup.mjs';

const [base = 'HEAD'] = await lines('git', ['merge-base', 'main', 'HEAD']);
const changed = [
  ...(await lines('git', ['diff', '--name-only', '--diff-filter=d', base])),
  ...(await lines('git', ['ls-files', '--others', '--exclude-standard'])),
];
// Any file can break the rules in `scripts/`.
const rules = readdirSync('scripts').filter((file) => /\.test\.\w+$/.test(file));
const tests = new Set([
  ...rules.map((file) => join('scripts', file)),
  ...changed.filter((file) => /\.tsx?$/.test(file)).flatMap(testsOf),
]);

const outcomes = await Promise.all([
  run('npx', ['biome', 'check', '.']),
  run('npx', ['tsc', '-p', 'tsconfig.json']),
  run('npx', ['tsc', '-p', 'tsconfig.web.json']),
  run('npx', ['jest', '--runTestsByPath', ...tests]),
]);
const failed = outcomes.filter(({ code }) => code !== 0);
for (const { output } of failed) console.log(output.slice(-10_000));
console.log(
  failed.length > 0
    ? 'Something is wrong. "npm run fix" mends the format.'
    : `All well. Tests: ${[...tests].join(', ')}`,
);
process.exit(failed.length > 0 ? 1 : 0);

/** The tests in its folder that import it. */
function testsOf(file) {
  const folder = dirname(file);
  if (folder.startsWith('e2e')) return [];
  if (/\.test\.tsx?$/.test(file)) return [file];
  const name = basename(file).replace(/(\.web)?\.tsx?$/, '');
  return readdirSync(folder)
    .filter((other) => /\.test\.tsx?$/.test(other))
    .map((other) => join(folder, other))
    .filter((test) => readFileSync(test, 'utf8').includes(`'./${name}'`));
}

async function lines(...command) {
  const { output } = await run(...command);
  return output.split('\n').filter(Boolean);
}
