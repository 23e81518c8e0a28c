/*
 * Checks which error messages reach members and which are hidden or replaced.
 */
import { isPhoneFull, messageOf, NO_ROOM } from './failure';

/**
 * Must begin like `NATIVE_ERROR`, or `messageOf` would return the developers' text unchanged.
 */
const REJECTED = "Call to function 'FileSystemFile.write' has been rejected. Caused by:";

test.each([
  ['Choose a file under 20 MB.', 'Choose a file under 20 MB.', false],
  [`${REJECTED} The decoder gave up`, '', false],
  [`${REJECTED} write failed: ENOSPC (No space left on device)`, NO_ROOM, true],
])('members read "%s" as "%s"; the phone is full: %s', (thrown, words, isFull) => {
  const failure = new Error(thrown);
  expect([messageOf(failure), isPhoneFull(failure)]).toEqual([words, isFull]);
});
