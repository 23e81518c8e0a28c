import { parseSync, traverse, type types } from '@babel/core';
import { codeIn } from './sources';

/** The functions with which pages open another page. */
const WAYS = ['go', 'onNavigate', 'onForward', 'onReplace', 'onBack', 'navigate', 'forward'];

const EXCEPTIONS = [
  // Its callers pass a function that does nothing after the member has left their page.
  'services/chat/openThread.ts',
  // The recorder's panel is above every page, so the member can't have left it.
  'services/videos/recording.ts',
];

/**
 * Returns the lines that open another page after a reply. By then, the member may be typing on a
 * different page. Only the `onDone` of an action may do this, as it checks whether the member is
 * still there.
 */
function lateOpeningsIn(code: string): number[] {
  if (!WAYS.some((way) => code.includes(`${way}(`))) return [];
  const file = parseSync(code, {
    babelrc: false,
    configFile: false,
    parserOpts: { plugins: ['typescript', 'jsx'] },
  });
  if (!file) return [];
  const lines: number[] = [];
  /** For each function, the position of its first `await`. */
  const firstAwaits = new Map<types.Node, number>();
  traverse(file, {
    AwaitExpression(path) {
      const parent = path.getFunctionParent()?.node;
      if (parent && !firstAwaits.has(parent)) firstAwaits.set(parent, path.node.end ?? 0);
    },
    // Checked on exit, as the `await` may be in the arguments.
    CallExpression: {
      exit(path) {
        const { callee, end, loc } = path.node;
        const parent = path.getFunctionParent();
        if (!parent || callee.type !== 'Identifier' || !WAYS.includes(callee.name)) return;
        const isLate = (end ?? 0) > (firstAwaits.get(parent.node) ?? Infinity);
        if (isLate || isThen(parent.parent)) lines.push(loc?.start.line ?? 0);
      },
    },
  });
  return lines;
}

/** Whether a function that is passed to this call runs after a reply. */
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
  ['useAction(async () => { await send(); }, { onDone: () => go("wallet") })', false],
])('%s', (code, isLate) => {
  expect(lateOpeningsIn(`const f = ${code};`).length > 0).toBe(isLate);
});

test('after a reply, only the `onDone` of an action opens another page', () => {
  const late = ['app', 'screens', 'member-frame', 'services']
    .flatMap(codeIn)
    .filter(({ file }) => !EXCEPTIONS.includes(file))
    .flatMap(({ file, text }) => lateOpeningsIn(text).map((line) => `${file}:${line}`));
  expect(late).toEqual([]);
});
