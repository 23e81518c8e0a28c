import { codeIn } from './sources';

/** An alert has a window of its own, which is read out as it opens. */
const BARE = /\baria-live\b|\baccessibilityLiveRegion\b|\brole="alert"(?!\s+aria-modal)/;

test('Live and LiveText alone have what comes read out, since Android leaves out the rest', () => {
  const bare = ['app', 'screens', 'member-frame']
    .flatMap(codeIn)
    .filter(({ file, text }) => file.endsWith('.tsx') && BARE.test(text));
  expect(bare.map(({ file }) => file)).toEqual([]);
});
