// npm run quick: checks format, lint and types, and runs the unit tests that changes since main can
// break.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { run } from './setup.mjs';

const [base = 'HEAD'] = await lines('git', ['merge-base', 'main', 'HEAD']);
const changedFiles = [
  ...(await lines('git', ['diff', '--name-only', '--diff-filter=d', base])),
  ...(await lines('git', ['ls-files', '--others', '--exclude-standard'])),
];
// Any file can break the rules that the tests in `scripts/` check.
const rules = readdirSync('scripts').filter((file) => /\.test\.\w+$/.test(file));

console.log('Checking what has changed. After a change in shared code this can take minutes …');
const outcomes = await Promise.all([
  run('npx', ['biome', 'check', '.']),
  run('npx', ['tsc', '-p', 'tsconfig.json']),
  run('npx', ['tsc', '-p', 'tsconfig.web.json']),
  run('npx', [
    'jest',
    '--findRelatedTests',
    ...rules.map((file) => join('scripts', file)),
    ...changedFiles,
  ]),
]);
const failedChecks = outcomes.filter(({ code }) => code !== 0);
const tests = outcomes.at(-1).output;
const failedTests = new Set(tests.match(/^(FAIL .+| +● (?!Console$).+)$/gm));
if (failedTests.size > 0) console.log(`Failed tests:\n${[...failedTests].join('\n')}\n`);
for (const { output } of failedChecks) console.log(output.slice(-10_000));
console.log(
  failedChecks.length > 0
    ? 'Some checks failed. "npm run fix" corrects the format.'
    : `All checks passed: ${/^Tests:.* (\d+ passed)/m.exec(tests)?.[1]}.`,
);
process.exit(failedChecks.length > 0 ? 1 : 0);

async function lines(...command) {
  const { code, output } = await run(...command);
  return code === 0 ? output.split('\n').filter(Boolean) : [];
}
