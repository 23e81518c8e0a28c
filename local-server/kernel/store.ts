import { existsSync, mkdirSync, readFileSync } from 'node:fs';
import { open, rename } from 'node:fs/promises';
import { dirname } from 'node:path';

/**
 * The whole state as one object in memory, kept in one file between runs. The file is written
 * aside and renamed, so a run that is killed leaves the old or the new state, never half of one.
 */
export class StateFile<T> {
  private written = '';
  private newest = '';
  private queue: Promise<void> = Promise.resolve();

  constructor(
    /** None keeps the state in memory alone. */
    private readonly path: string | undefined,
    /** Names the code that reads the state: what other code wrote may have another shape. */
    private readonly version: string,
    private readonly current: () => T,
  ) {}

  load(): T | undefined {
    if (!this.path || !existsSync(this.path)) return undefined;
    this.written = readFileSync(this.path, 'utf8');
    const { version, state } = JSON.parse(this.written) as { version: string; state: T };
    return version === this.version ? state : undefined;
  }

  /**
   * Ends when everything that is in the state now stands in the file: at once when it does already.
   * What changes during one writing goes into the next, all together.
   */
  saved(): Promise<void> {
    const { path } = this;
    if (!path) return Promise.resolve();
    this.newest = JSON.stringify({ version: this.version, state: this.current() });
    this.queue = this.queue.catch(() => undefined).then(() => this.write(path));
    // Some callers don't wait for it.
    this.queue.catch((error) => console.error('[state] could not be saved:', error));
    return this.queue;
  }

  private async write(path: string): Promise<void> {
    const text = this.newest;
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
