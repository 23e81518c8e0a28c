import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { open, rename } from 'node:fs/promises';
import { dirname } from 'node:path';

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

  private text(): string {
    return JSON.stringify({ version: this.version, state: this.current() });
  }

  /** Ends when everything that is in the state now stands in the file. */
  saved(): Promise<void> {
    this.pending ??= new Promise<void>((done) => setTimeout(done, PAUSE_MS)).then(() => {
      this.pending = undefined;
      this.queue = this.queue.then(() => this.write());
      return this.queue;
    });
    return this.pending;
  }

  private async write(): Promise<void> {
    const text = this.text();
    if (!this.path || text === this.written) return;
    mkdirSync(dirname(this.path), { recursive: true });
    const aside = `${this.path}.new`;
    const file = await open(aside, 'w');
    try {
      await file.writeFile(text);
      await file.sync();
    } finally {
      await file.close();
    }
    await rename(aside, this.path);
    this.written = text;
  }

  /** For the end of the process, when nothing can be waited for. */
  saveNow(): void {
    if (!this.path) return;
    mkdirSync(dirname(this.path), { recursive: true });
    const aside = `${this.path}.end`;
    writeFileSync(aside, this.text());
    renameSync(aside, this.path);
  }
}
