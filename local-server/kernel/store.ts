import { existsSync, mkdirSync, readFileSync } from 'node:fs';
import { open, rename } from 'node:fs/promises';
import { dirname } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';

const PAUSE_MS = 50;

/**
 * The whole state as one object in memory, kept in one file between runs. The file is written
 * aside and renamed, so a run that is killed leaves the old or the new state, never half of one.
 */
export class StateFile<T> {
  private written = '';
  private pending: Promise<void> | undefined;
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

  /** Ends when everything that is in the state now stands in the file. */
  saved(): Promise<void> {
    if (!this.path) return Promise.resolve();
    this.pending ??= this.save(this.path);
    return this.pending;
  }

  /** What changes in the next moment goes into the same writing. */
  private save(path: string): Promise<void> {
    const done = pause(PAUSE_MS).then(() => {
      this.pending = undefined;
      this.queue = this.queue.catch(() => undefined).then(() => this.write(path));
      return this.queue;
    });
    // Most callers don't wait for it.
    done.catch((error) => console.error('[state] could not be saved:', error));
    return done;
  }

  private async write(path: string): Promise<void> {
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
