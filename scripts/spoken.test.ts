import { codeIn } from './sources';

/** An alert has its own window, which screen readers read out when it opens. */
const BARE = /\baria-live\b|\baccessibilityLiveRegion\b|\brole="alert"(?!\s+aria-modal)/;

test('only LiveRegion and LiveRegionText announce changes, as Android ignores other elements', () => {
  const bare = ['app', 'screens', 'member-frame']
    .flatMap(codeIn)
    .filter(({ file, text }) => file.endsWith('.tsx') && BARE.test(text));
  expect(bare.map(({ file }) => file)).toEqual([]);
});
