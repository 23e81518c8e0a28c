/** @jest-environment node */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, rmSync, statSync, watch, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { StateFile } from './store';

/**
 * JSON keeps this order, so the two numbers stand on either side of the ballast. A file that mixed
 * two writes would show different numbers.
 */
interface Tally {
  first: number;
  ballast: string;
  last: number;
}

const folder = mkdtempSync(join(tmpdir(), 'state-'));
const path = join(folder, 'state.json');
/**
 * Uses a new `StateFile` each time, so the result comes from the disk. `load` never calls the
 * state getter, so an empty object will do.
 */
const load = () => new StateFile<Tally>(path, 'v1', () => ({}) as Tally).load()?.state;

/** Counts up at both ends of a large state, and prints each number that was saved. */
const WRITER = `
  const { StateFile } = require('./local-server/kernel/store');
  const file = new StateFile(process.argv[1], 'v1', () => state);
  const state = file.load()?.state ?? { first: 0, ballast: 'x'.repeat(4e6), last: 0 };
  (async () => {
    for (;;) {
      state.first = ++state.last;
      await file.save();
      process.stdout.write(state.last + ' ');
    }
  })();`;

test('a process that is killed while writing leaves a complete state', async () => {
  let savedCount = 0;
  // Each writer loads what the killed one left and counts on from there, so `savedCount` stays
  // comparable across rounds.
  for (let round = 0; round < 6; round += 1) {
    const args = ['--require', 'tsx/cjs', '--eval', WRITER, '--', path];
    const writer = spawn(process.execPath, args, { stdio: ['ignore', 'pipe', 'inherit'] });
    writer.stdout.on('data', (words) => {
      // One chunk can hold several numbers, such as "7 8 ", and the last is the newest.
      savedCount = Number(String(words).trim().split(' ').at(-1));
    });
    // The first number shows that the writer is running and has saved once. Watching earlier would
    // catch its start instead of a later write.
    await once(writer.stdout, 'data');
    const folderChanges = watch(folder);
    await once(folderChanges, 'change');
    // Waits 0, 2, 4, 6, 8 and 10 ms after a change in the folder, so that the kill hits different
    // moments of a write.
    await pause(2 * round);
    writer.kill('SIGKILL');
    folderChanges.close();
    // Unlike `exit`, `close` comes after the output has ended, so `savedCount` includes the last
    // number printed.
    await once(writer, 'close');
    const state = load();
    expect(state?.first).toBe(state?.last);
    // Can be greater, because the kill may come after the rename but before the number is printed.
    expect(state?.last).toBeGreaterThanOrEqual(savedCount);
  }
});

test("only its owner can read the file, and other code sees that it isn't current", () => {
  // Needs the file that the test above left. The mask removes the file type from the mode.
  expect(statSync(path).mode & 0o777).toBe(0o600);
  expect(new StateFile(path, 'v2', () => ({})).load()).toMatchObject({ isCurrent: false });
});

test('a damaged file is reported with what to do, but without its content', () => {
  const damagedPath = join(folder, 'damaged.json');
  // In turn: text that isn't JSON, JSON that isn't a record, and a record whose `state` isn't one.
  for (const text of [
    '{"version":"v1","state":{"name":"Wanjiku" 07',
    'null',
    '{"state":"Wanjiku"}',
  ]) {
    writeFileSync(damagedPath, text);
    expect(() => new StateFile(damagedPath, 'v1', () => ({})).load()).toThrow(
      `${damagedPath} is damaged. To start afresh: npm start -- --fresh`,
    );
  }
});

test('the state can be saved again after a failure', async () => {
  const complaint = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  const state = { first: 1, ballast: '', last: 1 };
  const blockedPath = join(folder, 'taken');
  const file = new StateFile(join(blockedPath, 'state.json'), 'v1', () => state);
  // A file where the folder should be makes `mkdirSync` fail inside the write.
  writeFileSync(blockedPath, '');
  await expect(file.save()).rejects.toThrow();
  expect(complaint).toHaveBeenCalled();
  rmSync(blockedPath);
  mkdirSync(blockedPath);
  // Works because `save` swallows the failure of the previous write before it chains the next one.
  await file.save();
  expect(statSync(join(blockedPath, 'state.json')).size).toBeGreaterThan(0);
  complaint.mockRestore();
});

test('many callers at once cause only one write', async () => {
  const state = { first: 1, ballast: '', last: 1 };
  const getState = jest.fn(() => state);
  const file = new StateFile(join(folder, 'busy.json'), 'v1', getState);
  const saveOften = () => Promise.all(Array.from({ length: 100 }, () => file.save()));
  await saveOften();
  expect(getState).toHaveBeenCalledTimes(1);
  const firstSave = file.save();
  // Two turns of the microtask queue let the write begin and read the state with `last` at 1. The
  // change below therefore needs another write, which the 100 callers share: 1 + 1 + 1 = 3 reads
  // at most.
  await Promise.resolve();
  await Promise.resolve();
  state.last = 2;
  await Promise.all([firstSave, saveOften()]);
  expect(getState.mock.calls.length).toBeLessThanOrEqual(3);
  const saved = new StateFile<Tally>(join(folder, 'busy.json'), 'v1', getState).load();
  expect(saved?.state.last).toBe(2);
});

test('callers who changed nothing cause no write, but wait for the changes of others', async () => {
  const state = { first: 1, ballast: '', last: 1 };
  const getState = jest.fn(() => state);
  const file = new StateFile(join(folder, 'read.json'), 'v1', getState);
  await file.save(false);
  expect(getState).not.toHaveBeenCalled();
  state.last = 2;
  void file.save();
  // Adds no write of its own, but resolves only after the one queued above, so the file already
  // has 2 when it is loaded.
  await file.save(false);
  expect(getState).toHaveBeenCalledTimes(1);
  const saved = new StateFile<Tally>(join(folder, 'read.json'), 'v1', getState).load();
  expect(saved?.state.last).toBe(2);
});
