// npm run quick: format, lint and types, and the tests that stand beside what has changed since main.
import { dirname } from 'node:path';
import { run } from './setup.mjs';

const [base = 'HEAD'] = await lines('git', ['merge-base', 'main', 'HEAD']);
const changed = [
  ...(await lines('git', ['diff', '--name-only', '--diff-filter=d', base])),
  ...(await lines('git', ['ls-files', '--others', '--exclude-standard'])),
];
const folders = [...new Set(changed.filter((file) => /\.tsx?$/.test(file)).map(dirname))];
// A folder at the root stands for the files in it alone.
const tests = folders.map((folder) => (folder === '.' ? '^\\./' : `${folder}/`));

const outcomes = await Promise.all([
  run('npx', ['biome', 'check', '.']),
  run('npx', ['tsc', '-p', 'tsconfig.json']),
  run('npx', ['tsc', '-p', 'tsconfig.web.json']),
  tests.length > 0 && run('npx', ['jest', '--passWithNoTests', ...tests]),
]);
const failed = outcomes.filter((outcome) => outcome && outcome.code !== 0);
for (const { output } of failed) console.log(output.slice(-10_000));
console.log(
  failed.length > 0
    ? 'Something is wrong.'
    : `All well, with the tests of ${folders.length} folders.`,
);
process.exit(failed.length > 0 ? 1 : 0);

async function lines(...command) {
  const { output } = await run(...command);
  return output.split('\n').filter(Boolean);
}
