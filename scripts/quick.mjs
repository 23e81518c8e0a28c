// npm run quick: checks format, lint and types, and runs the unit tests that changes since main can
// break.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { check, checkCode, run } from './setup.mjs';

const [base = 'HEAD'] = await lines('git', ['merge-base', 'main', 'HEAD']);
const changedFiles = [
  ...(await lines('git', ['diff', '--name-only', '--diff-filter=d', base])),
  ...(await lines('git', ['ls-files', '--others', '--exclude-standard'])),
];
// Any file can break the rules that the tests in `scripts/` check.
const rules = readdirSync('scripts').filter((file) => /\.test\.\w+$/.test(file));

console.log('Checking what has changed. After a change in shared code this can take minutes …');
const results = await Promise.all([checkCode(), check('related tests', relatedTests)]);
const isGood = results.every(Boolean);
console.log(
  isGood ? 'All checks passed.' : 'Some checks failed. "npm run fix" corrects the format.',
);
process.exit(isGood ? 0 : 1);

async function relatedTests() {
  const files = [...rules.map((file) => join('scripts', file)), ...changedFiles];
  const { code, output } = await run('npx', ['jest', '--findRelatedTests', ...files]);
  const failedTests = new Set(output.match(/^(FAIL .+| +● (?!Console$).+)$/gm));
  return { code, output: `${output}\nFailed tests:\n${[...failedTests].join('\n')}\n` };
}

async function lines(...command) {
  const { code, output } = await run(...command);
  return code === 0 ? output.split('\n').filter(Boolean) : [];
}
