import { codeIn } from './sources';

/** An alert has its own window, which screen readers read out when it opens. */
const OWN_ANNOUNCEMENT =
  /\baria-live\b|\baccessibilityLiveRegion\b|\brole="alert"(?!\s+aria-modal)/;

test('only LiveRegion and LiveRegionText announce changes, as Android ignores other elements', () => {
  const offenders = ['app', 'screens', 'member-frame']
    .flatMap(codeIn)
    .filter(({ file, text }) => file.endsWith('.tsx') && OWN_ANNOUNCEMENT.test(text));
  expect(offenders.map(({ file }) => file)).toEqual([]);
});
