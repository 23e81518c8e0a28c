import { existsSync, mkdirSync, readFileSync } from 'node:fs';
import { open, rename } from 'node:fs/promises';
import { dirname } from 'node:path';
import { isRecord, record, type Wire } from '../../utils/json';

/**
 * The whole state as one object in memory, kept in one file between runs. The file is written
 * aside and renamed, so a run that is killed leaves the old or the new state, never half of one.
 */
export class StateFile<T> {
  private written = '';
  /** The last writing that was asked for, and whether it is still to begin. */
  private writing: Promise<void> = Promise.resolve();
  private isWaiting = false;

  constructor(
    /** None keeps the state in memory alone. */
    private readonly path: string | undefined,
    /** Names the code that reads the state. */
    private readonly version: string,
    private readonly current: () => T,
  ) {}

  /** What the file holds; other code may have written it, and given it another shape. */
  load(): { state: T; isCurrent: boolean } | undefined {
    if (!this.path || !existsSync(this.path)) return undefined;
    this.written = readFileSync(this.path, 'utf8');
    const { version, state } = recordIn(this.written);
    if (!isRecord(state)) {
      throw new Error(`${this.path} is damaged. To start afresh: npm start -- --fresh`);
    }
    return { state: state as T, isCurrent: version === this.version };
  }

  /**
   * Ends when everything that is in the state now stands in the file: at once when it does already.
   * What changes during one writing goes into the next, all together. A caller who has changed
   * nothing waits for what others have, and costs no look at the whole state.
   */
  saved(isChanged = true): Promise<void> {
    const { path } = this;
    if (!path) return Promise.resolve();
    if (!isChanged) return this.writing.catch(() => undefined);
    if (this.isWaiting) return this.writing;
    this.isWaiting = true;
    this.writing = this.writing.catch(() => undefined).then(() => this.write(path));
    // Some callers don't wait for it.
    this.writing.catch((error) => console.error('[state] could not be saved:', error));
    return this.writing;
  }

  private async write(path: string): Promise<void> {
    this.isWaiting = false;
    const text = JSON.stringify({ version: this.version, state: this.current() });
    if (text === this.written) return;
    mkdirSync(dirname(path), { recursive: true });
    const aside = `${path}.new`;
    // For the owner alone: messages and phone numbers are nobody else's business.
    const file = await open(aside, 'w', 0o600);
    try {
      await file.writeFile(text);
      await file.sync();
    } finally {
      await file.close();
    }
    await rename(aside, path);
    this.written = text;
  }
}

/** Empty where the text is none: the parser's own complaint would quote what members wrote. */
function recordIn(text: string): Wire {
  try {
    return record(JSON.parse(text));
  } catch {
    return {};
  }
}
