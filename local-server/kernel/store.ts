import { existsSync, mkdirSync, readFileSync } from 'node:fs';
import { open, rename } from 'node:fs/promises';
import { dirname } from 'node:path';
import { isRecord, record, type Wire } from '@/utils/json';

/**
 * Keeps the whole state as one object in memory, and in one file between runs. Each write goes to a
 * new file that replaces the old one, so a killed process leaves the old or the new state, never a
 * part of one.
 */
export class StateFile<T> {
  private writtenText = '';
  /** The last write that was requested, and whether it hasn't started yet. */
  private lastWrite: Promise<void> = Promise.resolve();
  private isQueued = false;

  constructor(
    /** If undefined, the state is only in memory. */
    private readonly path: string | undefined,
    /** Identifies the code that wrote the state. */
    private readonly version: string,
    private readonly getState: () => T,
  ) {}

  /**
   * Returns the saved state. If other code wrote it, `isCurrent` is false and its shape may differ.
   */
  load(): { state: T; isCurrent: boolean } | undefined {
    if (!this.path || !existsSync(this.path)) return undefined;
    this.writtenText = readFileSync(this.path, 'utf8');
    const { version, state } = recordIn(this.writtenText);
    if (!isRecord(state)) {
      throw new Error(`${this.path} is damaged. To start afresh: npm start -- --fresh`);
    }
    return { state: state as T, isCurrent: version === this.version };
  }

  /**
   * Resolves when everything that is in the state now is in the file. Changes made during one write
   * go into the next one together. With `isChanged` false, it only waits for the write that is
   * under way.
   */
  save(isChanged = true): Promise<void> {
    const { path } = this;
    if (!path) return Promise.resolve();
    if (!isChanged) return this.lastWrite.catch(() => undefined);
    if (this.isQueued) return this.lastWrite;
    this.isQueued = true;
    this.lastWrite = this.lastWrite.catch(() => undefined).then(() => this.write(path));
    // Some callers don't wait for the write.
    this.lastWrite.catch((error) => console.error('[state] could not be saved:', error));
    return this.lastWrite;
  }

  private async write(path: string): Promise<void> {
    this.isQueued = false;
    const text = JSON.stringify({ version: this.version, state: this.getState() });
    if (text === this.writtenText) return;
    mkdirSync(dirname(path), { recursive: true });
    const newPath = `${path}.new`;
    // Only its owner can read the file, because it has private messages and phone numbers.
    const file = await open(newPath, 'w', 0o600);
    try {
      await file.writeFile(text);
      await file.sync();
    } finally {
      await file.close();
    }
    await rename(newPath, path);
    this.writtenText = text;
  }
}

/**
 * Returns an empty record if the text isn't JSON. The parser's own error would quote what members
 * wrote.
 */
function recordIn(text: string): Wire {
  try {
    return record(JSON.parse(text));
  } catch {
    return {};
  }
}
