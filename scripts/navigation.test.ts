import { parseSync, traverse, type types } from '@babel/core';
import { codeIn } from './sources';

/** How pages name what leads on. */
const WAYS = ['go', 'onNavigate', 'onForward', 'onReplace', 'onBack', 'navigate', 'forward'];

const HANDED = [
  // Its callers hand it a way that does nothing once their page is left.
  'services/openThread.ts',
  // The recorder's panel lies over every page.
  'services/recording.ts',
];

/**
 * Lines that lead on after an answer. By then the member may be on another page, where they type:
 * only the `done` of an action may do so, which knows.
 */
function lateIn(code: string): number[] {
  if (!WAYS.some((way) => code.includes(`${way}(`))) return [];
  const file = parseSync(code, {
    babelrc: false,
    configFile: false,
    parserOpts: { plugins: ['typescript', 'jsx'] },
  });
  if (!file) return [];
  const lines: number[] = [];
  /** By function: where its first answer comes. */
  const waits = new Map<types.Node, number>();
  traverse(file, {
    AwaitExpression(path) {
      const inside = path.getFunctionParent()?.node;
      if (inside && !waits.has(inside)) waits.set(inside, path.node.end ?? 0);
    },
    // At its end, for the answer may be what it is called with.
    CallExpression: {
      exit(path) {
        const { callee, end, loc } = path.node;
        const inside = path.getFunctionParent();
        if (!inside || callee.type !== 'Identifier' || !WAYS.includes(callee.name)) return;
        const isLate = (end ?? 0) > (waits.get(inside.node) ?? Infinity);
        if (isLate || isThen(inside.parent)) lines.push(loc?.start.line ?? 0);
      },
    },
  });
  return lines;
}

/** Whether a function that is handed to this call runs after an answer. */
const isThen = (call: types.Node): boolean =>
  call.type === 'CallExpression' &&
  call.callee.type === 'MemberExpression' &&
  call.callee.property.type === 'Identifier' &&
  ['then', 'catch', 'finally'].includes(call.callee.property.name);

test.each([
  ['async () => { await send(); go("wallet"); }', true],
  ['async () => { go(await find()); }', true],
  ['() => send().then(() => onBack())', true],
  ['async () => { go("wallet"); await send(); }', false],
  ['async () => { await send(); alert(() => go("wallet")); }', false],
  ['useAction(async () => { await send(); }, { done: () => go("wallet") })', false],
])('%s', (code, isLate) => {
  expect(lateIn(`const f = ${code};`).length > 0).toBe(isLate);
});

test('nothing leads on after an answer but the end of an action', () => {
  const late = ['app', 'screens', 'member-frame', 'services']
    .flatMap(codeIn)
    .filter(({ file }) => !HANDED.includes(file))
    .flatMap(({ file, text }) => lateIn(text).map((line) => `${file}:${line}`));
  expect(late).toEqual([]);
});
