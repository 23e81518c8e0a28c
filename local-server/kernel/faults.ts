import { records, type Wire } from '../../utils/json';

/** A failure that a test orders: for the next calls of a path, as often as it says. */
export interface Fault {
  path: string;
  times?: number;
  delayMs?: number;
  status?: number;
  body?: unknown;
  result?: unknown;
  /**
   * Closes the line before the server does anything; "answer" in place of the first answer to what
   * it did, which a browser mostly hears when it sends the call again by itself; "answers" also then.
   */
  drop?: boolean | 'answer' | 'answers';
}

/** "*" alone spares these: a test still gets in, and the page still gets its own files. */
const SPARED = [
  ...['/api/mobile/auth/login', '/web/session/', '/api/profile/completeness'],
  ...['/_expo/', '/assets/'],
];

export class Faults {
  private faults: Fault[] = [];
  private readonly met = new Set<Fault>();
  /** The calls whose answer was cut, by their ids. */
  private readonly cut = new Map<string, Fault>();

  /** The paths that no call has asked for since they were ordered to fail. */
  get unmet(): string[] {
    return this.faults.filter((fault) => !this.met.has(fault)).map(({ path }) => path);
  }

  /** With new orders the line is as good as new, also for who tries again under the same id. */
  order(value: unknown): void {
    this.cut.clear();
    this.faults = records(value).filter(
      (fault): fault is Fault & Wire => typeof fault.path === 'string',
    );
  }

  /** The failure that this call gets, used up by it. Without an id no answer of it is cut. */
  take(path: string, id?: string): Fault | undefined {
    const before = id && this.cut.get(id);
    if (before) return before.drop === 'answers' ? before : undefined;
    const fault = this.faults.find((known) => known.times !== 0 && covers(known.path, path));
    const isCut = typeof fault?.drop === 'string';
    if (isCut && !id) return undefined;
    if (fault?.times !== undefined) fault.times -= 1;
    if (fault) this.met.add(fault);
    if (isCut && id) this.cut.set(id, fault);
    return fault;
  }
}

function covers(pattern: string, path: string): boolean {
  if (pattern === '*') return !SPARED.some((start) => path.startsWith(start));
  if (!pattern.includes('*')) return pattern === path;
  const parts = pattern.split('*').map((part) => part.replace(/[.+?^${}()|[\]\\]/g, '\\$&'));
  return new RegExp(`^${parts.join('.*')}$`).test(path);
}
